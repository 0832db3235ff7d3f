import type { GoalPace } from '../../../shared/goals/goalPace';
import { roundCents } from '../../../shared/values/money';

/** A day's place in the period, and the value on it. */
type Point = [place: number, value: number];

export type PaceLines = { result: Point[]; target: Point[]; required: Point[] };

/** The running result, the even pace to the target, and the straight way there from today. */
export function paceLines(
  { days, cumulative }: Pick<GoalPace, 'days' | 'cumulative'>,
  goal: number,
  today: string,
): PaceLines {
  const last = days.length - 1;
  const now = days.findLastIndex((day) => day <= today);
  const reached = cumulative[now] ?? 0;
  const requiredAt = (place: number) => reached + ((goal - reached) * (place - now)) / (last - now);
  const isRunning = now >= 0 && now < last;
  return {
    result: cumulative.flatMap((value, place): Point[] => (value === null ? [] : [[place, value]])),
    target: days.map((_, place): Point => [place, roundCents((goal * (place + 1)) / days.length)]),
    required: isRunning
      ? days.slice(now).map((_, step): Point => [now + step, roundCents(requiredAt(now + step))])
      : [],
  };
}
