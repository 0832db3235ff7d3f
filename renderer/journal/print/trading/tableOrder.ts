import { createContext } from 'react';
import type { TagGroup } from '../../../../shared/trades/tags';
import type { StoredTrade } from '../../../../shared/trades/trade';
import type { PageResultUnit } from '../../resultUnit';

export type TableOrder = (
  trades: readonly StoredTrade[],
  tagGroups: readonly TagGroup[],
  result: PageResultUnit,
) => readonly StoredTrade[];

/** How the Trades table sorts at this moment. The root hands it down, because the table is a page's and knows more. */
export const TableOrderContext = createContext<TableOrder>((trades) => trades);
