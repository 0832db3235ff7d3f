import { AppWindow, MoveHorizontal, PanelRight, X } from 'lucide-react';
import { useRef } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatDateTime, formatNumber } from '../../../shared/values/format';
import type { DetailLayout } from '../../journal/detailLayout';
import { useTradeInHand } from '../../journal/inHand';
import { IconButton } from '../../kit/buttons/IconButton';
import { CalendarPopup } from '../../kit/dialogs/CalendarPopup';
import { takesText } from '../../kit/focus/keyStack';
import { BookmarkButton } from './BookmarkButton';
import { EditTradeButton } from './EditTradeButton';
import { SidePanel } from './SidePanel';
import { StepButton } from './StepButton';
import { TradeBody } from './TradeBody';
import styles from './TradeDetailPanel.module.css';
import { TradeHead } from './TradeHead';
import { usePanelWidth } from './usePanelWidth';

type TradeDetailPanelProps = {
  trade: StoredTrade;
  /** The trade's place, from 1, in the list that is stepped through, and that list's length. */
  position: number;
  count: number;
  /** Missing where there is no neighbour. */
  onPrevious?: () => void;
  onNext?: () => void;
  onClose: () => void;
  layout: DetailLayout;
  /** Lets the trader choose the layout, and the width of a side panel. */
  onLayoutChange?: (layout: DetailLayout) => void;
};

/** One trade in full, beside its list or over the page. */
export function TradeDetailPanel(props: TradeDetailPanelProps) {
  const { trade, onPrevious, onNext, onClose, layout, onLayoutChange } = props;
  useTradeInHand(trade.id);
  // Who calls off an entry with Escape doesn't mean to leave the trade.
  const leave = () => {
    if (!takesText(document.activeElement)) onClose();
  };
  // The row that opened it may be far away by now, and no longer drawn. The list on top comes last.
  const returnTo = () => [...document.querySelectorAll<HTMLElement>(`tr[data-trade-id="${trade.id}"]`)].at(-1);
  const frame = { onPrevious, onNext, onClose: leave, returnTo };
  const place = (
    // Said aloud at each step.
    <span role="status" className={styles.place}>
      <span className="sr-only">{trade.symbol} </span>
      {formatDateTime(trade.entryTime)} · {formatNumber(props.position)} of {formatNumber(props.count)}
    </span>
  );
  const panel = useRef<HTMLElement>(null);
  const sizing = usePanelWidth(panel);
  const isSide = layout === 'side';

  const actions = (
    <>
      <EditTradeButton trade={trade} />
      <BookmarkButton key={trade.id} trade={trade} />
      {isSide && onLayoutChange && (
        <IconButton
          icon={MoveHorizontal}
          label={sizing.isManual ? 'Panel width: manual' : 'Panel width: automatic'}
          title={
            sizing.isManual
              ? 'Width: manual (drag the left edge). Click for automatic.'
              : 'Width: automatic (fills the space beside the table). Click to set it by hand.'
          }
          aria-pressed={sizing.isManual}
          onClick={sizing.toggle}
        />
      )}
      {onLayoutChange && (
        <IconButton
          icon={isSide ? AppWindow : PanelRight}
          label={isSide ? 'Show as centered pop-up' : 'Show as side panel'}
          onClick={() => onLayoutChange(isSide ? 'center' : 'side')}
        />
      )}
      <IconButton icon={X} label="Close" title="Close (Esc)" onClick={onClose} />
    </>
  );
  const body = <TradeBody trade={trade} inColumns={!isSide} />;

  return isSide ? (
    <SidePanel panel={panel} tradeId={trade.id} sizing={onLayoutChange && sizing} {...frame}>
      <TradeHead trade={trade}>{actions}</TradeHead>
      <div className={styles.steps}>
        <StepButton direction="previous" onStep={onPrevious} />
        {place}
        <StepButton direction="next" onStep={onNext} />
      </div>
      {body}
    </SidePanel>
  ) : (
    <CalendarPopup label="Trade details" unit="trade" narrow {...frame}>
      <TradeHead trade={trade} place={place}>
        {actions}
      </TradeHead>
      {body}
    </CalendarPopup>
  );
}
