/*
 * Reads and stores the simulator's settings, and lets a caller change some of them without passing
 * the rest.
 */
import { useCallback } from 'react';
import {
  DEFAULTS,
  isSettings,
  SETTINGS_KEY,
  type SimulatorSettings,
  upgradeSettings,
} from '../../shared/simulator/settings/simulatorSettings';
import { usePersistentState } from '../kit/preferences/preferences';

export type ChangeSettings = (changes: Partial<SimulatorSettings>) => void;

export function useSimulatorSettings(): [SimulatorSettings, ChangeSettings] {
  const [settings, setSettings] = usePersistentState(SETTINGS_KEY, DEFAULTS, isSettings, upgradeSettings);
  // Merges into the settings as they are at that moment, so two changes in a row both hold.
  const change = useCallback<ChangeSettings>(
    (changes) => setSettings((current) => ({ ...current, ...changes })),
    [setSettings],
  );
  return [settings, change];
}
