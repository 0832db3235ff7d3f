/*
 * Charts the running totals of payouts and costs, with the net of both in the corner. The reports
 * become points, and the points go into a builder that EChart receives in place of a finished
 * option.
 */
import { useCallback, useMemo } from 'react';
import { propMoneyFlow } from '../../../shared/prop/propSeries';
import { formatCurrency } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';
import { pnlClass } from '../../journal/pnlClass';
import { ChartBox } from '../../kit/charts/ChartBox';
import type { ChartColors } from '../../kit/charts/chartColors';
import { EChart } from '../../kit/charts/EChart';
import { Corner } from './Corner';
import { moneyFlowOption } from './moneyFlowOption';
import type { PropChartProps } from './propChart';

export function MoneyFlowChart({ title, reports }: PropChartProps) {
  const points = useMemo(() => propMoneyFlow(reports), [reports]);
  // Stays the same function until the points change, so a mere re-render does not hand EChart a
  // new builder.
  const build = useCallback((colors: ChartColors) => moneyFlowOption(colors, points), [points]);
  const last = points.at(-1);
  // The totals are cumulative, so the last point alone gives the net: payouts of 1500 less costs
  // of 450.10 make 1049.90.
  const net = last ? roundCents(last.payouts - last.costs) : 0;
  return (
    <ChartBox
      title={title}
      hint="Payouts received against evaluation and activation fees paid, added up over time. Fees count on each account's first trading day."
      corner={last && <Corner label="Net" value={formatCurrency(net)} tone={pnlClass(net)} />}
    >
      {last ? (
        <EChart label="Payouts received and costs paid over time" build={build} />
      ) : (
        <p className="muted">Enter fees and payouts in Settings → Accounts & commissions → Prop firm.</p>
      )}
    </ChartBox>
  );
}
