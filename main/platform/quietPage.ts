import { pause } from './pause';

/** A page that hasn't asked anything for so long shows what it was asked for. */
const QUIET_MS = 1000;
const PATIENCE_MS = 2000;
const STEP_MS = 100;

let opening: Promise<void> = Promise.resolve();
let askedAt = Number.NEGATIVE_INFINITY;

/** Told that a window will show the page, before any work begins beside it. Call what it answers once it is open. */
export function notePageOpening(): () => void {
  let opened = () => {};
  opening = new Promise((resolve) => {
    opened = resolve;
  });
  return opened;
}

/** Told of each request of the page. */
export function notePageRequest(): void {
  askedAt = performance.now();
}

/**
 * Waits until the page is there and for a moment in which it needs nothing, if one comes soon: for work that would keep
 * it waiting.
 */
export async function quietPage(): Promise<void> {
  await opening;
  const end = performance.now() + PATIENCE_MS;
  while (performance.now() < Math.min(askedAt + QUIET_MS, end)) await pause(STEP_MS);
}
