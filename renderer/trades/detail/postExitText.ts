import type { PostExit, PostExitEnd } from '../../../shared/trades/excursions';
import { formatDuration } from '../../../shared/values/format';

const POST_EXIT_ENDS: Readonly<Record<PostExitEnd, string>> = {
  stop: 'stopped where your stop was',
  cap: 'time cap reached',
  day: "at the trading day's end",
  open: 'price data ends early',
};

/** The price files are looked at once more when the window has ended; its last prices are there soon after. */
const LAST_LOOK_MS = 2 * 60_000;

/** Whether prices may still be added to what followed the exit. */
export function isTracking({ end, until }: PostExit, now: number): boolean {
  return end === 'open' && until + LAST_LOOK_MS > now;
}

export function postExitHint(postExit: PostExit, now: number, price: (value: number) => string): string {
  const end = isTracking(postExit, now) ? 'the tracking window ends' : POST_EXIT_ENDS[postExit.end];
  return `Beyond your average exit, until ${end}. Best price ${price(postExit.bestPrice)}.`;
}

/** When the best price came, and how the tracking stands. */
export function postExitCourse(postExit: PostExit, now: number): string {
  const { ticks, secondsToBest, end, until } = postExit;
  const minutes = Math.max(1, Math.ceil((until - now) / 60_000));
  const state = isTracking(postExit, now) ? `still tracking, ${minutes} min left` : POST_EXIT_ENDS[end];
  return ticks > 0 ? `${formatDuration(secondsToBest)} after exit · ${state}` : state;
}
