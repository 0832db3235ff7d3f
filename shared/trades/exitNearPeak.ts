/** Whether at most a tick, or a tenth of the whole move, was left after the exit. */
export function exitNearPeak(exitTicks: number, postExitTicks: number): boolean {
  return postExitTicks <= Math.max(1, 0.1 * Math.max(0, exitTicks + postExitTicks));
}
