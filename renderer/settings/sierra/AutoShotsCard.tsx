/*
 * Lets the trader set when screenshots are taken, what they capture and how long they wait after a
 * fill. The stored record decides which rows appear: with the trigger off only the first row is
 * left, the monitors need desktop mode, and the scaling delay needs all fills. Each row passes its
 * own edit to the record as soon as it reports one, so there is no save button and no draft held
 * here.
 */
import { kestrune } from '../../../bridge/client';
import type { ShotMode, ShotTrigger } from '../../../shared/settings/study';
import { useLoaded } from '../../kit/background/useLoaded';
import { settingsRecord } from '../../kit/preferences/settingsRecord';
import { useSettingsRecord } from '../../kit/preferences/useSettingsRecord';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { CardLine } from '../rows/CardLine';
import { ChoiceRow } from '../rows/ChoiceRow';
import { ListRow } from '../rows/ListRow';
import { WhenLoaded } from '../rows/WhenLoaded';
import { DelayRow } from './DelayRow';
import { MonitorsRow } from './MonitorsRow';

/**
 * 'off' hides all other rows, and 'allFills' adds a third delay to the two for entry and exit.
 */
const TRIGGERS: readonly { value: ShotTrigger; label: string }[] = [
  { value: 'off', label: 'Off' },
  { value: 'firstLast', label: 'First and last fill' },
  { value: 'allFills', label: 'All fills' },
];
/**
 * Switching to 'chart' hides the monitors row but passes on only `mode`, so this edit doesn't
 * clear the ticked monitors.
 */
const MODES: readonly { value: ShotMode; label: string }[] = [
  { value: 'desktop', label: 'Desktop' },
  { value: 'chart', label: 'Chart only' },
];

/**
 * Made once, outside the component: inside, each render would create another record.
 */
const shotRecord = settingsRecord(kestrune.getShotSettings, kestrune.setShotSettings);

/** When, and of what, the companion study takes screenshots. */
export function AutoShotsCard() {
  const shots = useSettingsRecord(shotRecord);
  // Loaded apart from the settings, so the card needn't wait for it. MonitorsRow gets null while
  // the displays are still unknown and an empty list if they couldn't be loaded, which lets it
  // tell the two apart.
  const displays = useLoaded(kestrune.listDisplays, []);
  // `set` suits a field whose new value is complete in itself. The monitors go through `change`,
  // because a tick edits a list: the edit is applied to the record handed to the callback, not to
  // the list that was last drawn.
  const { set, change } = shots;

  // Leaves the whole card out while waiting, title included. It must stay below the hooks, which
  // React needs to run in the same order on each render.
  if (shots.isWaiting) return null;
  return (
    <SettingsCard title="Automatic screenshots">
      <WhenLoaded record={shots}>
        {({ trigger, mode, monitors, entryDelay, exitDelay, scaleDelay }) => (
          <>
            <ListRow
              label="Take screenshots at"
              help="When the Sierra Chart study screenshots your chart."
              more="The Kestrune Fillwire study takes them in Sierra Chart and Kestrune attaches them to the trade. First and last fill: when the trade opens and when it closes. All fills: every scale-in and scale-out too."
              options={TRIGGERS}
              value={trigger}
              onChange={(next) => set({ trigger: next })}
            />
            {trigger !== 'off' && (
              <>
                <ChoiceRow
                  label="Capture"
                  help="The whole desktop, or just the chart."
                  more="Desktop: the monitors ticked below. Chart only: just the Sierra Chart chart the study is on."
                  options={MODES}
                  value={mode}
                  onChange={(next) => set({ mode: next })}
                />
                {mode === 'desktop' && (
                  <MonitorsRow
                    monitors={monitors}
                    displays={displays.value ?? (displays.failed ? [] : null)}
                    change={(edit) => change((now) => ({ ...now, monitors: edit(now.monitors) }))}
                  />
                )}
                <DelayRow
                  label="After entry"
                  help="Seconds after the trade opens, so your stop and target are on the chart. 0: straight away."
                  stored={entryDelay}
                  onSave={(seconds) => set({ entryDelay: seconds })}
                />
                <DelayRow
                  label="After exit"
                  help="Seconds after the trade closes, so the chart shows what price did next. 0: straight away."
                  stored={exitDelay}
                  onSave={(seconds) => set({ exitDelay: seconds })}
                />
                {trigger === 'allFills' && (
                  <DelayRow
                    label="After a scale-in or scale-out"
                    help="Seconds after the fill, so the chart has redrawn the new position. 0: straight away."
                    stored={scaleDelay}
                    onSave={(seconds) => set({ scaleDelay: seconds })}
                  />
                )}
                <CardLine>
                  <p className="small muted">
                    Keep Sierra Chart open and on screen during the delay. The study must be on the chart (Settings →
                    Sierra Chart study); the settings reach it within a few seconds.
                  </p>
                </CardLine>
              </>
            )}
          </>
        )}
      </WhenLoaded>
    </SettingsCard>
  );
}
