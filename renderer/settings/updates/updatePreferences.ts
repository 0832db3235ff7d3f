import { useEffect } from 'react';
import { kestrune } from '../../../bridge/client';
import { isBoolean, usePersistentState } from '../../kit/preferences/preferences';
import { startUpdateSchedule } from './updateSchedule';

export function useAutoCheck() {
  return usePersistentState('ui.updateAutoCheck', true, isBoolean);
}

/** The version that the trader doesn't want to hear of any more. */
export function useIgnoredVersion() {
  return usePersistentState('ui.updateIgnoredVersion', '', isAnyText);
}

/** Looks for updates by itself while the trader wants that. The page root starts it once. */
export function useAutoUpdateCheck(): void {
  const [isOn] = useAutoCheck();
  useEffect(() => {
    if (!isOn) return;
    // The outcome, a failure too, arrives as a pushed status.
    return startUpdateSchedule(() => void kestrune.checkForUpdates());
  }, [isOn]);
}

function isAnyText(value: unknown): value is string {
  return typeof value === 'string';
}
