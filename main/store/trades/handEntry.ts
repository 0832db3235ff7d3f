import { randomUUID } from 'node:crypto';
import {
  buildCoreFields,
  type CoreFields,
  coreFieldsOf,
  correctedFields,
  type TradeDraft,
} from '../../../shared/trades/draft';
import type { StoredTrade } from '../../../shared/trades/trade';
import { syncAccounts } from '../accounts/accountSync';
import { commissionRater } from '../accounts/commissionRater';
import type { Journal } from '../database';
import { inTransaction } from '../transaction';
import { clearPriceExcursion } from './clearPriceExcursion';
import { importedFields } from './importedFields';
import { getTrade } from './trades';

/** Adds a trade that the trader typed. Nothing comes back when its account is deleted: the trade joins it there. */
export function addTrade(
  journal: Journal,
  draft: TradeDraft,
  commission: number | null,
  now = new Date(),
): StoredTrade | undefined {
  const fields = buildCoreFields(draft);
  const id = inTransaction(journal, () => {
    const { lastInsertRowid } = journal
      .prepare(`INSERT INTO trades (trade_key, platform, account, symbol, contract, is_sim, direction, entry_time,
          exit_time, quantity, entry_price, exit_price, exits_json, gross_pnl, commission, commission_override,
          max_open_profit, max_open_loss, note, source_file, imported_at)
        VALUES (@tradeKey, 'manual', @account, @symbol, @contract,
          COALESCE((SELECT is_sim FROM accounts WHERE name = @account), 0), @direction, @entryTime,
          @exitTime, @quantity, @entryPrice, @exitPrice, @exits, @grossPnl, 0, @commission,
          @maxOpenProfit, @maxOpenLoss, '', 'manual', @importedAt)`)
      .run({ ...columnValues(fields), tradeKey: `manual:${randomUUID()}`, commission, importedAt: now.toISOString() });
    const newId = Number(lastInsertRowid);
    commissionRater(journal)(newId);
    syncAccounts(journal, now);
    return newId;
  });
  return getTrade(journal, id);
}

/** Replaces what a live trade is; the first correction of an imported one keeps the fields that it came with. */
export function editTrade(journal: Journal, id: number, draft: TradeDraft): StoredTrade | undefined {
  const trade = getTrade(journal, id);
  if (!trade) return undefined;
  const fields = correctedFields(trade, withImportedExcursion(journal, trade, draft));
  inTransaction(journal, () => {
    if (trade.platform !== 'manual') {
      journal
        .prepare('UPDATE trades SET original_json = ? WHERE id = ? AND original_json IS NULL')
        .run(JSON.stringify(coreFieldsOf(trade)), id);
    }
    replaceCoreFields(journal, id, trade, fields);
    syncAccounts(journal);
  });
  return getTrade(journal, id);
}

/**
 * A wrong price that was saved once has made the best or worst open result that of the trade itself. Left empty in the
 * next correction, they are again what the trade came with.
 */
function withImportedExcursion(journal: Journal, trade: StoredTrade, draft: TradeDraft): TradeDraft {
  const original = journal
    .prepare<[number], string | null>('SELECT original_json FROM trades WHERE id = ?')
    .pluck()
    .get(trade.id);
  const imported = importedFields(original ?? null);
  if (!imported) return draft;
  return {
    ...draft,
    maxOpenProfit: draft.maxOpenProfit ?? Math.min(imported.maxOpenProfit, trade.importedMaxOpenProfit),
    maxOpenLoss: draft.maxOpenLoss ?? Math.max(imported.maxOpenLoss, trade.importedMaxOpenLoss),
  };
}

/** What a trade's P&L path and rate commission hang on, beside its prices and times. */
type ReplacedFields = Pick<CoreFields, 'account' | 'symbol' | 'contract' | 'direction' | 'quantity'>;

/**
 * Gives a corrected trade the fields back that it was imported with. It stays in its present account when the one it
 * came from is deleted: there, the next import would take it to the Deleted bin. By those fields it is still known then.
 */
export function resetTradeEdits(journal: Journal, id: number): StoredTrade | undefined {
  const row = journal
    .prepare<[number], ReplacedFields & { originalJson: string | null }>(
      `SELECT account, symbol, contract, direction, quantity, original_json AS originalJson FROM trades WHERE id = ?`,
    )
    .get(id);
  if (row?.originalJson) {
    const fields = importedFields(row.originalJson);
    if (!fields) throw new Error('The imported values of this trade could not be read');
    const deleted = journal
      .prepare('SELECT 1 FROM accounts WHERE name = ? AND deleted_at IS NOT NULL')
      .get(fields.account);
    inTransaction(journal, () => {
      if (deleted) fields.account = row.account;
      else journal.prepare('UPDATE trades SET original_json = NULL WHERE id = ?').run(id);
      replaceCoreFields(journal, id, row, fields);
    });
  }
  return getTrade(journal, id);
}

/** Writes what a trade is, and forgets what was worked out from what it was. */
export function replaceCoreFields(journal: Journal, id: number, before: ReplacedFields, fields: CoreFields): void {
  journal
    .prepare(`UPDATE trades SET account = @account, symbol = @symbol, contract = @contract, direction = @direction,
        entry_time = @entryTime, exit_time = @exitTime, quantity = @quantity, entry_price = @entryPrice,
        exit_price = @exitPrice, exits_json = @exits, gross_pnl = @grossPnl, max_open_profit = @maxOpenProfit,
        max_open_loss = @maxOpenLoss
      WHERE id = @id`)
    .run({ ...columnValues(fields), id });
  clearPriceExcursion(journal, id);
  // A stored P&L path is recognised by the trade's times, prices and stop alone.
  if (before.direction !== fields.direction || before.symbol !== fields.symbol || before.contract !== fields.contract) {
    journal.prepare('DELETE FROM trade_pnl_paths WHERE trade_id = ?').run(id);
  }
  // Rates that came later, or a commission that the trader fixed, must not change with a price or a time.
  if (before.account !== fields.account || before.symbol !== fields.symbol || before.quantity !== fields.quantity) {
    commissionRater(journal)(id);
  }
}

function columnValues(fields: CoreFields): Omit<CoreFields, 'exits'> & { exits: string } {
  return { ...fields, exits: JSON.stringify(fields.exits) };
}
