import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { formatCurrency } from '../../../shared/values/format';
import { classNames } from '../../kit/styles/classNames';
import { Meter } from '../Meter';
import { spentTone } from '../report/KeyFigures';
import { drawdownFill } from '../rooms';

/**
 * The drawdown room left: a bar, and the amount unless the threshold has stopped rising. An account that comes near it
 * all the same shows the amount again.
 */
export function RoomLeft({ report }: { report: PropAccountReport }) {
  const { locked, room } = report.status;
  const fill = drawdownFill(report);
  const amount = formatCurrency(room);
  return (
    <>
      <Meter label="Drawdown room left" {...fill} />
      {locked && fill.tone === 'gain' ? (
        <span className="number" title={`${amount} above the threshold, which no longer rises`}>
          Locked
        </span>
      ) : (
        <span className={classNames('number', spentTone(room))}>{amount}</span>
      )}
    </>
  );
}
