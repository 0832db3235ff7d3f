import { kestrune } from '../../../bridge/client';
import type { DisplayInfo, MonitorRect } from '../../../shared/settings/study';
import { Button } from '../../kit/buttons/Button';
import { TickLine } from '../../kit/choices/TickLine';
import { SettingRow } from '../../kit/rows/SettingRow';
import { isChosen, missingMonitors, monitorText, withMonitor } from './monitors';

type MonitorsRowProps = {
  monitors: readonly MonitorRect[];
  displays: readonly DisplayInfo[];
  /** Gets the monitor that is ticked or unticked. */
  change: (edit: (now: readonly MonitorRect[]) => MonitorRect[]) => void;
};

export function MonitorsRow({ monitors, displays, change }: MonitorsRowProps) {
  const choose = (monitor: MonitorRect) => (chosen: boolean) => change((now) => withMonitor(now, monitor, chosen));
  return (
    <SettingRow
      tall
      label="Monitors to capture"
      help="Leave every box unticked to capture all monitors."
      more="Identify shows each monitor's number on it."
      below={
        <>
          {displays.map(({ number, primary, rect }) => (
            <TickLine key={number} checked={isChosen(monitors, rect)} onChange={choose(rect)}>
              Display {number} — {monitorText(rect)}
              {primary && ' · main'}
            </TickLine>
          ))}
          {missingMonitors(monitors, displays).map((monitor) => (
            <TickLine key={monitorText(monitor)} className="muted" checked onChange={choose(monitor)}>
              Not connected — {monitorText(monitor)}
            </TickLine>
          ))}
        </>
      }
    >
      <Button onClick={() => kestrune.identifyDisplays()}>Identify displays</Button>
    </SettingRow>
  );
}
