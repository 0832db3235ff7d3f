import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { formatCurrency } from '../../../shared/values/format';
import { classNames } from '../../kit/controls/classNames';
import { Meter } from '../Meter';
import { spentTone } from '../report/KeyFigures';
import { drawdownFill } from '../rooms';

/** The drawdown room left: a bar, and the amount unless the threshold has stopped rising. */
export function RoomLeft({ report }: { report: PropAccountReport }) {
  const { locked, room } = report.status;
  return (
    <>
      <Meter label="Drawdown room left" {...drawdownFill(report)} />
      <span className={classNames('number', !locked && spentTone(room))}>
        {locked ? 'Locked' : formatCurrency(room)}
      </span>
    </>
  );
}
