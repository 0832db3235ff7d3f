import type { StoredTrade } from '../../../shared/trades/trade';
import { formatDateTime } from '../../../shared/values/format';
import styles from './TradesTable.module.css';

type TickCellProps = {
  trade: StoredTrade;
  checked: boolean;
  /** With shift held, up to the row ticked before. */
  onTick: (withShift: boolean) => void;
};

/** The box that ticks a trade's row. */
export function TickCell({ trade, checked, onTick }: TickCellProps) {
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: only keeps clicks beside the box from opening the trade
    <td className={styles.tick} onClick={(event) => event.stopPropagation()}>
      <input
        type="checkbox"
        aria-label={`Select trade ${formatDateTime(trade.entryTime)} ${trade.symbol}`}
        checked={checked}
        onChange={({ nativeEvent }) => onTick(nativeEvent instanceof MouseEvent && nativeEvent.shiftKey)}
      />
    </td>
  );
}
