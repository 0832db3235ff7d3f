/*
 * Lets the trader choose the colours, the trade order and the omitted parts of the trading report.
 * All of it is one persistent object, so each control writes a copy with its own field changed.
 * The tick list is built from REPORT_SECTIONS, so a section added there gets a line here too.
 */
import {
  DEFAULT_REPORT,
  isReportPrefs,
  REPORT_ORDERS,
  REPORT_PREFS_KEY,
  REPORT_SECTIONS,
  REPORT_THEMES,
  upgradeReportPrefs,
} from '../../journal/print/reportPrefs';
import { TickLine } from '../../kit/choices/TickLine';
import { usePersistentState } from '../../kit/preferences/preferences';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { ChoiceRow } from '../rows/ChoiceRow';
import { ListRow } from '../rows/ListRow';

/** What every trading report looks like and holds. */
export function ReportsCard() {
  // hide is an object inside prefs, keyed by section, so a tick spreads both levels; without the
  // inner spread, ticking one section would lose the ticks of the others. True means left out, not
  // included.
  const [prefs, setPrefs] = usePersistentState(REPORT_PREFS_KEY, DEFAULT_REPORT, isReportPrefs, upgradeReportPrefs);
  return (
    <SettingsCard title="PDF reports">
      <ChoiceRow
        label="Report colours"
        help="Light prints well; dark matches the journal."
        more="The app's own colours are set in Appearance."
        options={REPORT_THEMES}
        value={prefs.theme}
        onChange={(theme) => setPrefs({ ...prefs, theme })}
      />
      <ListRow
        label="Trade order"
        help="The order of the trades after the report's cover."
        options={REPORT_ORDERS}
        value={prefs.order}
        onChange={(order) => setPrefs({ ...prefs, order })}
      />
      <SettingRow tall label="Leave out" help="Ticked parts are left out of the trading report.">
        <div>
          {REPORT_SECTIONS.map(({ key, label }) => (
            <TickLine
              key={key}
              checked={prefs.hide[key]}
              onChange={(hidden) => setPrefs({ ...prefs, hide: { ...prefs.hide, [key]: hidden } })}
            >
              {label}
            </TickLine>
          ))}
        </div>
      </SettingRow>
    </SettingsCard>
  );
}
