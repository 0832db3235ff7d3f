/** Losing days in a row: those up to now, and the most there were. */
export type LosingStreak = { now: number; longest: number };

export function newStreak(): LosingStreak {
  return { now: 0, longest: 0 };
}

export function countDay(streak: LosingStreak, lost: boolean): void {
  streak.now = lost ? streak.now + 1 : 0;
  streak.longest = Math.max(streak.longest, streak.now);
}
