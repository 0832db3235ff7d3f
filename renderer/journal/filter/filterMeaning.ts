import { createContext } from 'react';
import type { WeekStart } from '../../../shared/time/weeks';
import type { TradeFilter } from '../../../shared/trades/tradeFilter';
import { dateBounds } from './period';

/** What a filter asks for, as text: the same whenever it was chosen, and whatever stands in it without effect. */
export function filterMeaning({ date, tags, values = [], ...others }: TradeFilter, weekStart: WeekStart): string {
  const effective = {
    ...tags,
    strategyMatch: tags.strategies.length > 1 && tags.strategyMatch,
    checklistMatch: tags.checklist.length > 1 && tags.checklistMatch,
  };
  return JSON.stringify([dateBounds(date, weekStart), date.time, effective, values, others]);
}

/** Of the page's filter, for tables far from it. */
export const FilterMeaningContext = createContext('');
