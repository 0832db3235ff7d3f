import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { formatCurrency } from '../../../shared/values/format';
import { classNames } from '../../kit/controls/classNames';
import { Meter } from '../Meter';
import { spentTone } from '../report/KeyFigures';
import { drawdownFill } from '../rooms';

/** The drawdown room left: a bar, and the amount unless the threshold has stopped rising. */
export function RoomLeft({ report }: { report: PropAccountReport }) {
  const { locked } = report.status;
  const room = formatCurrency(report.status.room);
  return (
    <>
      <Meter label="Drawdown room left" {...drawdownFill(report)} />
      {locked ? (
        <span className="number" title={`${room} above the threshold, which no longer rises`}>
          Locked
        </span>
      ) : (
        <span className={classNames('number', spentTone(report.status.room))}>{room}</span>
      )}
    </>
  );
}
