/*
 * Saves the trades of one period as a PDF report. A click passes save to run, which is given the
 * notice that save resolves to; busy and the notice shown beside the button come from the same
 * hook. The period is cut out of the page's trades only at the click.
 */
import { FileText } from 'lucide-react';
import { type PeriodKind, periodKeyOf } from '../../shared/edge/periodSummaries';
import { entryDay } from '../../shared/time/tradingDay';
import type { StoredTrade } from '../../shared/trades/trade';
import type { TradeFilter } from '../../shared/trades/tradeFilter';
import { pdfNotice } from '../journal/print/pdfNotice';
import { useTradingReport } from '../journal/print/useTradingReport';
import { Button } from '../kit/buttons/Button';
import { useDisplay } from '../kit/display/DisplayProvider';
import { useExportNotice } from '../kit/messages/useExportNotice';
import { reportFilter } from './reportFilter';

type ExportPeriodButtonProps = {
  kind: PeriodKind;
  periodKey: string;
  /** All of the page's trades: the report itself tells those without a risk apart. */
  trades: readonly StoredTrade[];
  filter: TradeFilter;
};

export function ExportPeriodButton({ kind, periodKey, trades, filter }: ExportPeriodButtonProps) {
  const { weekStart } = useDisplay();
  const { busy, run, notice } = useExportNotice();
  const saveReport = useTradingReport();
  const save = async () => {
    // A trade belongs to the period of its entry day, even if it was closed in a later one. The
    // week start has to be the one that periodKey was made with, or a week's key would match no
    // trades or the wrong ones.
    const inPeriod = trades.filter((trade) => periodKeyOf(entryDay(trade), kind, weekStart) === periodKey);
    return pdfNotice(await saveReport(inPeriod, reportFilter(filter, periodKey, kind, weekStart)));
  };
  return (
    <>
      <Button icon={FileText} title="Save this period's trading report as a PDF" busy={busy} onClick={() => run(save)}>
        {busy ? 'Creating PDF…' : 'Export PDF'}
      </Button>
      {notice}
    </>
  );
}
