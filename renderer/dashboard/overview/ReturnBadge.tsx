/*
 * Writes a share of the starting balances as a signed percentage in a badge.
 */
import { formatPercent } from '../../../shared/values/format';
import { signed } from '../../journal/signed';
import { classNames } from '../../kit/styles/classNames';

/** What was made on the starting balances. */
export function ReturnBadge({ share }: { share: number }) {
  // Just a share below 0 gets the fall tone; 0 counts as a gain.
  return (
    <span className={classNames('badge', share < 0 ? 'fall' : 'gain')} title="Return on the starting balances">
      {signed(share, formatPercent)}
    </span>
  );
}
