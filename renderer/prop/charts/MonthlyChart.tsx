/*
 * Charts the accounts' results by month, names the best month in the corner and opens a month's
 * trades on a click. The same months array feeds the option, the best month and the pick, so a
 * clicked column leads to the month drawn there.
 */
import { useCallback, useMemo } from 'react';
import { formatCurrency } from '../../../shared/values/format';
import { shortMonth } from '../../journal/dateLabels';
import { pnlClass } from '../../journal/pnlClass';
import { ChartBox } from '../../kit/charts/ChartBox';
import type { ChartColors } from '../../kit/charts/chartColors';
import { EChart } from '../../kit/charts/EChart';
import { pickFrom } from '../../kit/charts/pickFrom';
import { openPropMonth } from '../openTrades';
import { Corner } from './Corner';
import { monthlyOption } from './monthlyOption';
import type { PropChartProps } from './propChart';
import { bestMonth, propMonths } from './propMonths';

export function MonthlyChart({ title, reports, onShowTrades }: PropChartProps) {
  const months = useMemo(() => propMonths(reports), [reports]);
  // Depends on months alone, which useMemo keeps until the reports change, so EChart gets the same
  // builder on other renders.
  const build = useCallback((colors: ChartColors) => monthlyOption(colors, months), [months]);
  // When bestMonth finds none, the corner is left out.
  const best = bestMonth(months);
  const open = pickFrom(months, ({ month }) =>
    openPropMonth(
      onShowTrades,
      reports,
      month,
      months.map((row) => row.month),
    ),
  );
  return (
    <ChartBox
      title={title}
      hint="The chosen prop accounts' trading results by month, after commissions. Click a month to open its trades."
      corner={
        best && (
          <Corner label={`Best ${shortMonth(best.month)}`} value={formatCurrency(best.pnl)} tone={pnlClass(best.pnl)} />
        )
      }
    >
      <EChart byColumn label="Prop accounts' P&L by month" build={build} onPick={open} />
    </ChartBox>
  );
}
