/*
 * Gives a component the period titles for the week start chosen in the display settings, rebuilt
 * when either changes.
 */
import { useMemo } from 'react';
import type { PeriodKind } from '../../shared/edge/periodSummaries';
import { useDisplay } from '../kit/display/DisplayProvider';
import { type PeriodTitles, periodTitles } from './periodTexts';

export function usePeriodTitles(kind: PeriodKind): PeriodTitles {
  const { weekStart } = useDisplay();
  return useMemo(() => periodTitles(kind, weekStart), [kind, weekStart]);
}
