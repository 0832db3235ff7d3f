/*
 * Lists the connected displays and the chosen monitors that are not connected, each as a line to
 * tick. While displays is null neither list is drawn, and the box keeps the height of the line
 * count last saved under 'ui.monitorLines'. Ticks go out through change as edits of the list, so
 * no copy of the choice is kept here.
 */
import { useEffect } from 'react';
import { kestrune } from '../../../bridge/client';
import type { DisplayInfo, MonitorRect } from '../../../shared/settings/study';
import { isWholeNumber } from '../../../shared/values/checks';
import { Button } from '../../kit/buttons/Button';
import { TickLine } from '../../kit/choices/TickLine';
import { usePersistentState } from '../../kit/preferences/preferences';
import { SettingRow } from '../../kit/rows/SettingRow';
import { isChosen, missingMonitors, monitorText, withMonitor } from './monitors';

type MonitorsRowProps = {
  monitors: readonly MonitorRect[];
  /** Null until the system has told them, which takes some seconds on Windows. */
  displays: readonly DisplayInfo[] | null;
  /** Gets the monitor that is ticked or unticked. */
  change: (edit: (now: readonly MonitorRect[]) => MonitorRect[]) => void;
};

const LINE_HEIGHT = 24;

export function MonitorsRow({ monitors, displays, change }: MonitorsRowProps) {
  // Without the display list nothing can be called missing, so null gives no lines here instead of
  // marking every chosen monitor as not connected.
  const missing = displays ? missingMonitors(monitors, displays) : [];
  // Null while the displays are unknown, else the number of lines drawn: 2 displays and 1 missing
  // monitor give 3, which makes 72 pixels of room.
  const shown = displays && displays.length + missing.length;
  // The room of the last time is kept meanwhile, so that the rows below stay in their places.
  const [lines, setLines] = usePersistentState('ui.monitorLines', 1, isLineCount);
  // Null is passed over, so the saved count outlasts the wait for the displays.
  useEffect(() => {
    if (shown !== null) setLines(shown);
  }, [shown, setLines]);
  // Hands over an edit and not a finished list, so that it can be applied to the newest list
  // instead of the one this render saw.
  const choose = (monitor: MonitorRect) => (chosen: boolean) => change((now) => withMonitor(now, monitor, chosen));
  return (
    <SettingRow
      tall
      label="Monitors to capture"
      help="Leave every box unticked to capture all monitors."
      more="Identify shows each monitor's number on it."
      below={
        <div style={{ minHeight: lines * LINE_HEIGHT }}>
          {displays === null && <span className="muted">Looking for your monitors…</span>}
          {displays?.map(({ number, primary, rect }) => (
            <TickLine key={number} checked={isChosen(monitors, rect)} onChange={choose(rect)}>
              Display {number} — {monitorText(rect)}
              {primary && ' · main'}
            </TickLine>
          ))}
          {missing.map((monitor) => (
            <TickLine key={monitorText(monitor)} className="muted" checked onChange={choose(monitor)}>
              Not connected — {monitorText(monitor)}
            </TickLine>
          ))}
        </div>
      }
    >
      <Button onClick={() => kestrune.identifyDisplays()}>Identify displays</Button>
    </SettingRow>
  );
}

function isLineCount(value: unknown): value is number {
  return isWholeNumber(value, 1, 50);
}
