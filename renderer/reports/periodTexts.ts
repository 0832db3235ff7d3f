import type { PeriodKind } from '../../shared/edge/periodSummaries';
import { MONTHS } from '../../shared/time/dateFormat';
import { monthPlace } from '../../shared/time/months';
import { formatDay } from '../../shared/values/format';
import { monthLabel } from '../journal/filter/dateLabels';

/** "June 2026", "Week of 08/06/26". */
export function periodTitle(key: string, kind: PeriodKind): string {
  return kind === 'month' ? monthLabel(key) : `Week of ${formatDay(key)}`;
}

/** "Jun 26", or the week's Monday. */
export function shortTitle(key: string, kind: PeriodKind): string {
  return kind === 'month' ? `${MONTHS[monthPlace(key)]} ${key.slice(2, 4)}` : formatDay(key);
}
