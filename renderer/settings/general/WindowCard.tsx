import { kestrune } from '../../../bridge/client';
import { SettingsCard } from '../../kit/controls/SettingsCard';
import { useLoaded } from '../../kit/useLoaded';
import { ListRow } from '../rows/ListRow';
import { SwitchRow } from '../rows/SwitchRow';

const OFF = { value: 'off', label: 'Off' };

export function WindowCard() {
  const { value: state, setValue } = useLoaded(kestrune.getWindowSettings, []);
  const languages = state?.languages.map((code) => ({ value: code, label: languageName(code) })) ?? [];
  return (
    <SettingsCard title="Window">
      <SwitchRow
        label="Always on top"
        help="Keep the journal above other windows, such as Sierra Chart."
        checked={state?.settings.alwaysOnTop ?? false}
        onChange={async (onTop) => setValue(await kestrune.setAlwaysOnTop(onTop))}
      />
      <ListRow
        label="Spell-check language"
        help="The language your notes are checked in."
        options={[OFF, ...languages]}
        value={state?.settings.spellCheck ?? OFF.value}
        disabled={state === null}
        onChange={async (language) => setValue(await kestrune.setSpellCheck(language))}
      />
    </SettingsCard>
  );
}

const names = new Intl.DisplayNames('en', { type: 'language', fallback: 'code' });

/** In English; the code itself when it has no name. */
function languageName(code: string): string {
  try {
    return names.of(code) ?? code;
  } catch {
    return code;
  }
}
