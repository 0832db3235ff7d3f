/*
 * Turns the room left under a limit into what a meter draws, a share and a tone. Drawdown and
 * daily loss go through the same fillOf, so they change colour at the same shares.
 */
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import type { PropStatus } from '../../shared/prop/propStatus';
import { type RoomTone, shareOf, toneOf } from '../../shared/prop/room';

type MeterTone = 'gain' | 'warn' | 'fall';
export type MeterFill = { share: number; tone?: MeterTone };

const TONES: Record<RoomTone, MeterTone> = { good: 'gain', warn: 'warn', bad: 'fall' };

function fillOf(room: number, limit: number): MeterFill {
  const share = shareOf(room, limit);
  // Judged on the share and not on the amount, so colour and length agree.
  return { share, tone: TONES[toneOf(share)] };
}

/** How much of the allowed drawdown is left. */
export function drawdownFill({ rules, status }: PropAccountReport): MeterFill {
  return fillOf(status.room, rules.drawdown);
}

/** How much of today's loss limit is left. */
export function dailyFill({ room, limit }: NonNullable<PropStatus['daily']>): MeterFill {
  return fillOf(room, limit);
}
