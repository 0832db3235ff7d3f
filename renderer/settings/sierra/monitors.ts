/*
 * Works out which monitors are ticked, which are missing and how they are written, with
 * sameMonitor as the one test of whether two rectangles mean the same monitor.
 */
import { type DisplayInfo, type MonitorRect, sameMonitor } from '../../../shared/settings/study';

export function isChosen(monitors: readonly MonitorRect[], monitor: MonitorRect): boolean {
  return monitors.some((chosen) => sameMonitor(chosen, monitor));
}

/**
 * Gives a new array and leaves the one handed in as it was. Unticking removes every entry that
 * sameMonitor matches, not just an identical one.
 */
export function withMonitor(monitors: readonly MonitorRect[], monitor: MonitorRect, chosen: boolean): MonitorRect[] {
  return chosen ? [...monitors, monitor] : monitors.filter((other) => !sameMonitor(other, monitor));
}

/** Chosen, but not connected at present. */
export function missingMonitors(monitors: readonly MonitorRect[], displays: readonly DisplayInfo[]): MonitorRect[] {
  return monitors.filter((monitor) => !displays.some(({ rect }) => sameMonitor(rect, monitor)));
}

export function monitorText({ x, y, width, height }: MonitorRect): string {
  return `${width}×${height} at (${x}, ${y})`;
}
