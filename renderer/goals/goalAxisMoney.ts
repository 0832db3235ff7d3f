import type { Goal } from '../../shared/goals/goals';
import { goalMoney } from '../../shared/goals/goalTexts';
import { formatRShort } from '../../shared/values/format';

/** An amount in the goal's unit, as short as an axis needs it. */
export function goalAxisMoney(goal: Pick<Goal, 'unit'>, value: number): string {
  return goal.unit === 'r' ? formatRShort(value) : goalMoney(goal, value).replace(/\.00$/, '');
}
