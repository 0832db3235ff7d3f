/*
 * Sets whether the window stays on top and which language notes are checked in. Both are read in
 * one answer with the list of languages, but each is stored by its own bridge call.
 */
import { kestrune } from '../../../bridge/client';
import type { WindowSettings } from '../../../shared/settings/windowSettings';
import { settingsRecord } from '../../kit/preferences/settingsRecord';
import { useSettingsRecord } from '../../kit/preferences/useSettingsRecord';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { ListRow } from '../rows/ListRow';
import { SwitchRow } from '../rows/SwitchRow';

/**
 * One save makes one call: spellCheck is sent only if alwaysOnTop is unchanged. A change must
 * therefore touch one field at a time, as the two controls do.
 */
const windowRecord = settingsRecord(kestrune.getWindowSettings, ({ settings }, before) =>
  settings.alwaysOnTop === before.settings.alwaysOnTop
    ? kestrune.setSpellCheck(settings.spellCheck)
    : kestrune.setAlwaysOnTop(settings.alwaysOnTop),
);

const OFF = { value: 'off', label: 'Off' };

export function WindowCard() {
  const { value: state, change } = useSettingsRecord(windowRecord);
  // Spreads both levels, so the languages and the other setting survive.
  const set = (fields: Partial<WindowSettings>) =>
    change((now) => ({ ...now, settings: { ...now.settings, ...fields } }));
  // Until the state has loaded, Off is the only option and the list is disabled.
  const languages = state?.languages.map((code) => ({ value: code, label: languageName(code) })) ?? [];
  return (
    <SettingsCard title="Window">
      <SwitchRow
        label="Always on top"
        help="Keep the journal above other windows, such as Sierra Chart."
        checked={state?.settings.alwaysOnTop ?? false}
        onChange={(alwaysOnTop) => set({ alwaysOnTop })}
      />
      <ListRow
        label="Spell-check language"
        help="The language your notes are checked in."
        options={[OFF, ...languages]}
        value={state?.settings.spellCheck ?? OFF.value}
        disabled={state === null}
        onChange={(spellCheck) => set({ spellCheck })}
      />
    </SettingsCard>
  );
}

const names = new Intl.DisplayNames('en', { type: 'language', fallback: 'code' });

/** In English; the code itself when it has no name. */
function languageName(code: string): string {
  // A malformed code makes Intl.DisplayNames throw a RangeError, which would otherwise interrupt
  // the render.
  try {
    return names.of(code) ?? code;
  } catch {
    return code;
  }
}
