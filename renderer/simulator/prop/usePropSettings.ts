/*
 * Keeps the prop settings in a stored preference and derives from them the evaluation that a
 * search for rules has to pass. Edits come as partial changes and are merged into the current
 * settings.
 */
import { useCallback, useMemo } from 'react';
import type { RuleSearch } from '../../../shared/simulator/goals/findRules';
import {
  DEFAULTS,
  isSettings,
  PROP_SETTINGS_KEY,
  programmeOf,
  type SimPropSettings,
  upgradeSettings,
} from '../../../shared/simulator/settings/simPropSettings';
import { usePersistentState } from '../../kit/preferences/preferences';
import { useSettled } from '../useSettled';

export function usePropSettings(): [SimPropSettings, (changes: Partial<SimPropSettings>) => void] {
  const [settings, setSettings] = usePersistentState(PROP_SETTINGS_KEY, DEFAULTS, isSettings, upgradeSettings);
  // Merges into the latest settings instead of those of this render, so two changes in a row both
  // count.
  const change = useCallback(
    (changes: Partial<SimPropSettings>) => setSettings((current) => ({ ...current, ...changes })),
    [setSettings],
  );
  return [settings, change];
}

/** The evaluation that the trader's goals are to pass; null while no firm's rules are applied. */
export function usePropEvaluation(): RuleSearch['evaluation'] {
  const [settings] = usePropSettings();
  const settled = useSettled(settings);
  return useMemo(() => {
    if (!settled.open) return null;
    const { evaluation, limits } = programmeOf(settled);
    // With no maxEvaluationDays and a maxTotalDays of 60, days is 60.
    return { rules: evaluation, days: limits.maxEvaluationDays ?? limits.maxTotalDays };
  }, [settled]);
}
