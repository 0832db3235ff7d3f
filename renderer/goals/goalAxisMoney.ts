import type { Goal } from '../../shared/goals/goals';
import { formatRShort } from '../../shared/values/format';
import { axisMoney } from '../journal/figures/axisMoney';

/** An amount in the goal's unit, as short as an axis needs it. */
export function goalAxisMoney({ unit }: Pick<Goal, 'unit'>, value: number): string {
  return unit === 'r' ? formatRShort(value) : axisMoney(value);
}
