import { createContext } from 'react';
import type { TradeFilter } from '../../../shared/trades/tradeFilter';

/** What the page's filter asks for: the same value for as long as it says the same, however often it is chosen. */
export const ListedByContext = createContext<TradeFilter | null>(null);
