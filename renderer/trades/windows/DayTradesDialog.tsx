import { TradeDetailPanel } from '../detail/TradeDetailPanel';
import { TradesWindow, type TradesWindowProps } from './TradesWindow';

type DayTradesDialogProps = TradesWindowProps & {
  /** The place, from 1, among the groups that can be stepped through. */
  step?: { position: number; count: number };
};

/** The trades of a day, or behind a figure, over the page; a single trade that was asked for opens in full at once. */
export function DayTradesDialog({ step = { position: 1, count: 1 }, ...props }: DayTradesDialogProps) {
  const { trades, initialTradeId } = props;
  const [trade] = trades;
  if (!trade || trades.length !== 1 || trade.id !== initialTradeId) return <TradesWindow {...props} />;
  return (
    <TradeDetailPanel
      trade={trade}
      {...step}
      onPrevious={props.onPreviousDay}
      onNext={props.onNextDay}
      onClose={props.onClose}
      layout="center"
    />
  );
}
