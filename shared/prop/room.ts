/** Shares of a limit below which the room left is a danger, or a warning. */
export const NEAR = 0.25;
const CLOSE = 0.5;

export type RoomTone = 'bad' | 'warn' | 'good';

/** The part of a limit that is left, from 0 to 1. */
export function shareOf(room: number, limit: number): number {
  return limit > 0 ? Math.min(1, Math.max(0, room / limit)) : 0;
}

export function toneOf(share: number): RoomTone {
  if (share < NEAR) return 'bad';
  return share < CLOSE ? 'warn' : 'good';
}
