import { isTradeExit } from '../../../shared/trades/draft';
import type { TradeExit } from '../../../shared/trades/trade';
import { isListOf } from '../../../shared/values/checks';
import { parseJson } from '../../../shared/values/parseJson';

/** The exits that are stored with a trade; undefined when they can't be read. */
export function readExits(json: string): TradeExit[] | undefined {
  const exits = parseJson(json);
  return isListOf(exits, isTradeExit) ? exits : undefined;
}
