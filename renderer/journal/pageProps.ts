import type { RMode } from '../../shared/trades/risk';
import type { TagGroup } from '../../shared/trades/tags';
import type { StoredTrade } from '../../shared/trades/trade';
import type { TradeFilter } from '../../shared/trades/tradeFilter';
import type { PageId } from './pages';
import type { TradeListData } from './TradesGate';

/** What every pop-up needs that shows trades of a day, a week or a group, and lets them be edited. */
export type DayPopupSettings = {
  rMode: RMode;
  /** Null while the lists load. */
  tagGroups: TagGroup[] | null;
  /** Puts a trade that the back end answered with into the page's list. */
  onTradeUpdated: (trade: StoredTrade) => void;
  onTradesUpdated: (trades: readonly StoredTrade[]) => void;
  /** After a change that needs the whole list loaded again. */
  onJournalChanged: () => void;
};

/** What the root hands to every page. Preferences are not among it: a page reads those it needs by their key. */
export type PageProps = {
  /** The filtered trades, for `TradesGate`. */
  data: TradeListData;
  /** The whole journal; null while it loads. */
  allTrades: StoredTrade[] | null;
  /** What passes the filter without its period; null until known, and on pages that don't look beyond it. */
  tradesAnyDate: StoredTrade[] | null;
  /** The filter in force. */
  filter: TradeFilter;
  onFilterChange: (filter: TradeFilter) => void;
  /** The trading day of this moment. */
  today: string;
  dayPopup: DayPopupSettings;
  navigate: (page: PageId) => void;
  /** Shows the settings page at one of its sections. */
  openSettings: (section: string) => void;
  /** Whether the page's boxes are being arranged. */
  customizing: boolean;
  onCustomizingChange: (customizing: boolean) => void;
};
