import { monitorEventLoopDelay } from 'node:perf_hooks';
import { setTimeout } from 'node:timers/promises';

/** How long the work takes, and for how long at a stretch this process did nothing else meanwhile. */
export async function timeStandstill(work: () => unknown): Promise<{ ms: number; standstill: number }> {
  const delay = monitorEventLoopDelay({ resolution: 1 });
  delay.enable();
  // It counts from its first tick.
  await setTimeout(50);
  const start = performance.now();
  await work();
  const ms = performance.now() - start;
  await setTimeout(50);
  delay.disable();
  return { ms, standstill: delay.max / 1e6 };
}
