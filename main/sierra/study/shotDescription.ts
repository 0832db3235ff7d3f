import { isMonitorRect, type MonitorRect, SHOT_MODES, type ShotMode } from '../../../shared/settings/study';
import { isOneOf, isRecord } from '../../../shared/values/checks';
import { parseJson } from '../../../shared/values/parseJson';
import { isoInstant } from './isoInstant';

const SHOT_EVENTS = ['entry', 'scale', 'exit'] as const;
export type ShotEvent = (typeof SHOT_EVENTS)[number];

/** What the study writes beside each screenshot; `fillTime` is the instant of the fill that caused it. */
export type ShotDescription = {
  event: ShotEvent;
  symbol: string;
  account: string;
  fillTime: number;
  mode: ShotMode;
  /** The picture's name in the same folder. */
  image: string;
  taken: string;
  monitor: MonitorRect | null;
};

/** No separator can stand in it, so a description can't name a file elsewhere. */
const IMAGE_NAME = /^[A-Za-z0-9_.-]+\.png$/;

export function readShotDescription(text: string): ShotDescription | null {
  const value = parseJson(text);
  if (!isRecord(value) || value.v !== 1 || value.kind !== 'shot') return null;
  const { event, symbol, account, mode, image, taken, monitor } = value;
  const fillTime = typeof value.fillTime === 'string' ? isoInstant(value.fillTime) : Number.NaN;
  if (!isOneOf(event, SHOT_EVENTS) || !isOneOf(mode, SHOT_MODES) || Number.isNaN(fillTime)) return null;
  if (typeof symbol !== 'string' || typeof account !== 'string') return null;
  if (typeof image !== 'string' || !IMAGE_NAME.test(image)) return null;
  return {
    event,
    symbol,
    account,
    fillTime,
    mode,
    image,
    taken: typeof taken === 'string' ? taken : new Date(fillTime).toISOString(),
    monitor: isMonitorRect(monitor) ? monitor : null,
  };
}
