import type { StoredTrade } from '../../shared/trades/trade';
import type { TradeFilter } from '../../shared/trades/tradeFilter';
import type { PageId } from './pages';
import type { SettingsSectionId } from './pageTabs';
import type { TradeListData } from './TradesGate';

/** What the root hands to every page: its trades, the filter and the ways to other pages. */
export type PageProps = {
  /** The filtered trades, for `TradesGate`. */
  data: TradeListData;
  /** The whole journal; null while it loads. */
  allTrades: readonly StoredTrade[] | null;
  /** What passes the filter without its period; null until known, and on pages that don't look beyond it. */
  tradesAnyDate: readonly StoredTrade[] | null;
  /** The filter in force. */
  filter: TradeFilter;
  onFilterChange: (filter: TradeFilter) => void;
  /** The trading day of this moment. */
  today: string;
  navigate: (page: PageId) => void;
  /** Shows the settings page at one of its sections. */
  openSettings: (section: SettingsSectionId) => void;
  /** Whether the page's boxes are being arranged. */
  customizing: boolean;
  onCustomizingChange: (customizing: boolean) => void;
};
