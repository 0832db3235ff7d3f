import { detectMicro, findContract } from '../../../shared/trades/contracts';
import { type CoreFields, isCoreFields } from '../../../shared/trades/draft';
import { parseJson } from '../../../shared/values/parseJson';
import type { Journal } from '../database';

/** A contract month with what some data feeds write behind it: "ESZ24_FUT_CME", "ESZ24-CME" or "ESZ24 CME". */
const FEED_SYMBOL = /^([A-Z0-9]+)([FGHJKMNQUVXZ]\d{1,2})[_\- ]\D*$/;

function productOf(symbol: string): { root: string; contract: string } | undefined {
  const [, root = '', expiry = ''] = FEED_SYMBOL.exec(symbol) ?? [];
  return findContract(root) && { root, contract: `${root}${expiry}` };
}

type TradeFields = Pick<
  CoreFields,
  'account' | 'contract' | 'direction' | 'entryPrice' | 'exitPrice' | 'quantity' | 'grossPnl'
>;
type TradeRow = TradeFields & { id: number; tradeKey: string; originalJson: string | null };

/**
 * Gives trades of known products that were stored under such a symbol their product and contract, as they come in now.
 * Their keys follow, or the next import of their lists would bring them again.
 */
export function nameFeedContracts(journal: Journal): void {
  const trades = journal
    .prepare<[], TradeRow>(
      `SELECT id, trade_key AS tradeKey, account, contract, direction, entry_price AS entryPrice,
        exit_price AS exitPrice, quantity, gross_pnl AS grossPnl, original_json AS originalJson
      FROM trades WHERE contract GLOB '*[-_ ]*' OR original_json IS NOT NULL`,
    )
    .all();
  const setProduct = journal.prepare(
    'UPDATE trades SET symbol = ?, contract = ?, reported_symbol = COALESCE(?, reported_symbol) WHERE id = ?',
  );
  const setImported = journal.prepare('UPDATE trades SET original_json = ? WHERE id = ?');
  // Where another trade has the key, that one keeps the list's trade out.
  const setKey = journal.prepare('UPDATE OR IGNORE trades SET trade_key = ? WHERE id = ?');
  for (const trade of trades) {
    const imported = fieldsBeforeEdits(trade) ?? trade;
    const now = namedProduct(trade.contract, imported);
    if (now) setProduct.run(now.symbol, now.contract, now.reportedSymbol, trade.id);
    const then = namedProduct(imported.contract, imported);
    if (then && imported !== trade) {
      const { symbol, contract } = then;
      setImported.run(JSON.stringify({ ...imported, symbol, contract }), trade.id);
    }
    const key = namedKey(trade.tradeKey, imported.account);
    if (key !== undefined) setKey.run(key, trade.id);
  }
  nameRemovedTrades(journal);
}

function fieldsBeforeEdits({ originalJson }: TradeRow): CoreFields | null {
  const fields = originalJson === null ? undefined : parseJson(originalJson);
  return isCoreFields(fields) ? fields : null;
}

function namedProduct(
  symbol: string,
  imported: TradeFields,
): { symbol: string; contract: string; reportedSymbol: string | null } | null {
  const product = productOf(symbol);
  if (!product) return null;
  const { root, contract } = product;
  // Some lists name a micro's fills by the full size; the P&L that they came with tells them apart.
  const micro = detectMicro(root, imported, imported.grossPnl);
  return { symbol: micro ?? root, contract, reportedSymbol: micro && root };
}

/** The key with its contract as it is named now; undefined where nothing changes. */
function namedKey(key: string, account: string): string | undefined {
  const start = `sierra-chart|${account}|`;
  if (!key.startsWith(start)) return undefined;
  const end = key.indexOf('|', start.length);
  const product = productOf(key.slice(start.length, end));
  return product && `${start}${product.contract}${key.slice(end)}`;
}

/** What the journal remembers of trades removed for good must go on keeping them out. */
function nameRemovedTrades(journal: Journal): void {
  const removed = journal
    .prepare<[], { tradeKey: string; account: string; symbol: string }>(
      'SELECT trade_key AS tradeKey, account, symbol FROM removed_trades',
    )
    .all();
  const setProduct = journal.prepare('UPDATE removed_trades SET symbol = ? WHERE trade_key = ?');
  const setKey = journal.prepare('UPDATE OR IGNORE removed_trades SET trade_key = ? WHERE trade_key = ?');
  for (const { tradeKey, account, symbol } of removed) {
    const product = productOf(symbol);
    if (product) setProduct.run(product.root, tradeKey);
    const key = namedKey(tradeKey, account);
    if (key !== undefined) setKey.run(key, tradeKey);
  }
}
