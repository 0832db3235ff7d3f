import { TriangleAlert } from 'lucide-react';
import { useRef, useState } from 'react';
import { isSettingsSectionId, type SettingsSectionId } from '../journal/pageTabs';
import { focusAfter } from '../kit/focus/focusAfter';
import { EmptyState } from '../kit/messages/EmptyState';
import { ErrorBoundary } from '../kit/messages/ErrorBoundary';
import { usePersistentState } from '../kit/preferences/preferences';
import { classNames } from '../kit/styles/classNames';
import styles from './SettingsPage.module.css';
import { SettingsSidebar } from './SettingsSidebar';
import { SECTION_CARDS } from './sectionCards';
import { SECTION_ICONS } from './sectionIcons';
import type { SectionProps } from './sectionProps';
import { findSection, firstSection, SETTINGS_SECTION_KEY } from './settingsSections';
import { type Pointed, usePointAt } from './usePointAt';

/** Every preference of the journal, one section at a time. */
export function SettingsPage({ allTrades }: SectionProps) {
  const [openId, setOpenId] = usePersistentState(SETTINGS_SECTION_KEY, firstSection(), isSettingsSectionId);
  const [pointed, setPointed] = useState<Pointed | null>(null);
  const reading = useRef<HTMLDivElement>(null);
  usePointAt(pointed);

  const open = (id: SettingsSectionId, setting?: string) => {
    setOpenId(id);
    setPointed(setting === undefined ? null : { setting });
    if (setting === undefined) reading.current?.scrollIntoView();
  };

  const section = findSection(openId);
  const Icon = SECTION_ICONS[openId];
  return (
    <div className={styles.page}>
      <SettingsSidebar
        openId={openId}
        onOpen={open}
        // The result that was pressed goes; the keyboard goes on in the section.
        onFound={(...found) => focusAfter(() => open(...found), reading)}
      />
      {/* Made anew with each section: it begins at its top, and its cards show what the journal holds now. */}
      <div key={openId} className={styles.area}>
        <div
          ref={reading}
          tabIndex={-1}
          className={classNames(styles.reading, section.wide && styles.wide, section.singleCard && styles.single)}
        >
          <header className={styles.head}>
            <Icon aria-hidden />
            <div>
              <h2>{section.label}</h2>
              <p className="muted">{section.description}</p>
            </div>
          </header>
          {/* Backups are restored here: the way to them stays open whatever is wrong with the journal. */}
          <ErrorBoundary name="Settings" instead={<SectionFailed />}>
            {SECTION_CARDS[openId].map((Card) => (
              <Card key={Card.name} allTrades={allTrades} />
            ))}
          </ErrorBoundary>
        </div>
      </div>
    </div>
  );
}

function SectionFailed() {
  return (
    <EmptyState icon={TriangleAlert} title="This section hit a problem" failed>
      Your trades are safe. Try another section, or restart the app.
    </EmptyState>
  );
}
