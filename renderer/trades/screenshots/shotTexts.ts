import { PC_ZONE, wallMs } from '../../../shared/time/zoneTime';
import type { Screenshot } from '../../../shared/trades/screenshots';
import { formatTime } from '../../../shared/values/format';

/** What a screenshot shows in words: its caption, or its place when it has none. */
export function shotName({ caption }: Screenshot, index: number): string {
  return caption || `Screenshot ${index + 1}`;
}

/** The time of day on this computer's clock; the empty text for a moment that can't be read. */
export function takenAt(capturedAt: string): string {
  const instant = Date.parse(capturedAt);
  return Number.isNaN(instant) ? '' : formatTime(new Date(wallMs(instant, PC_ZONE)).toISOString());
}
