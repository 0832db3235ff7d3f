/*
 * Lists the settings sections by group and, once something is typed, shows the results of a search
 * in their place. The query is the only state; the matches follow from it on each render. A
 * section pressed in the full list goes to onOpen, while a result, pressed or taken with Enter,
 * goes through pick, which empties the field and calls onFound.
 */
import { type KeyboardEvent, useState } from 'react';
import { groupBy } from '../../shared/values/groupBy';
import type { SettingsSectionId } from '../journal/pageTabs';
import { SearchField } from '../kit/fields/SearchField';
import styles from './SettingsSidebar.module.css';
import { type SettingsMatch, searchSettings } from './searchSettings';
import { SECTION_ICONS } from './sectionIcons';
import { SETTINGS_SECTIONS, type SettingsSection } from './settingsSections';

type SettingsSidebarProps = {
  openId: SettingsSectionId;
  onOpen: (id: SettingsSectionId) => void;
  /** For a result of the search; with the name of a setting, that setting is to be pointed at. */
  onFound: (id: SettingsSectionId, setting?: string) => void;
};

/**
 * Worked out once, when the module loads, as pairs of a group and its sections.
 */
const GROUPS = [...groupBy(SETTINGS_SECTIONS, ({ group }) => group)];

export function SettingsSidebar({ openId, onOpen, onFound }: SettingsSidebarProps) {
  const [query, setQuery] = useState('');
  // A query of spaces alone counts as none, so the full list stays.
  const wanted = query.trim();
  const matches = searchSettings(query);

  // Emptying the query takes the results off the page, along with the button just pressed, so the
  // handler of onFound has to give the keyboard a new place.
  const pick = ({ section, setting }: SettingsMatch) => {
    setQuery('');
    onFound(section.id, setting);
  };
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Escape') setQuery('');
    // Enter takes the first match; without one it does nothing.
    if (event.key === 'Enter' && matches[0]) pick(matches[0]);
  };

  // Serves both lists: a result is never marked as open and carries its group as the note. Picked
  // without a setting, it leads to the section as a whole.
  const sectionLink = (section: SettingsSection, isOpen: boolean, note?: string) => {
    const Icon = SECTION_ICONS[section.id];
    return (
      <button
        key={section.id}
        type="button"
        aria-current={isOpen ? 'page' : undefined}
        onClick={() => (wanted === '' ? onOpen(section.id) : pick({ section }))}
      >
        <Icon aria-hidden />
        <span>
          {section.label}
          {note && <small>{note}</small>}
        </span>
      </button>
    );
  };

  return (
    <div className={styles.sidebar}>
      <SearchField
        label="Search settings"
        placeholder="Search settings"
        keys="Ctrl F"
        value={query}
        onChange={setQuery}
        onKeyDown={onKeyDown}
      />
      {wanted === '' ? (
        <nav aria-label="Settings sections" className="places">
          {GROUPS.map(([group, sections]) => (
            <section key={group} aria-label={group}>
              <h2>{group}</h2>
              {sections.map((section) => sectionLink(section, section.id === openId))}
            </section>
          ))}
        </nav>
      ) : (
        <nav aria-label="Search results" className={`places ${styles.results}`}>
          {matches.length === 0 && <p role="status">No settings match “{wanted}”.</p>}
          {matches.map(({ section, setting }) =>
            setting === undefined ? (
              sectionLink(section, false, section.group)
            ) : (
              <button
                key={`${section.id} ${setting}`}
                type="button"
                className={styles.setting}
                onClick={() => pick({ section, setting })}
              >
                <span>{setting}</span>
              </button>
            ),
          )}
        </nav>
      )}
    </div>
  );
}
