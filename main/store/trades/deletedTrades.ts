import { netPnl } from '../../../shared/trades/risk';
import type { DeletedTrade, Direction, ImportedTrade } from '../../../shared/trades/trade';
import { syncAccounts } from '../accounts/accountSync';
import { column, type RowOf, selectList } from '../columns';
import type { Journal } from '../database';
import { insertRows } from '../insertRows';
import type { KnownTrade, Route } from '../matching/comparedTrades';
import type { FoundTrades } from '../matching/findStored';
import { ROUTE } from '../matching/storedFills';
import { inTransaction } from '../transaction';
import { importedFields } from './importedFields';

/** Moves live trades into the Deleted bin; answers how many. */
export function deleteTrades(journal: Journal, ids: readonly number[], now = new Date()): number {
  return journal
    .prepare(`UPDATE trades SET deleted_at = ?
      WHERE deleted_at IS NULL AND id IN (SELECT value FROM json_each(?))`)
    .run(now.toISOString(), JSON.stringify(ids)).changes;
}

/**
 * Brings trades back from the bin; answers how many. One whose account is deleted stays: the next import would
 * delete it with the account again.
 */
export function restoreTrades(journal: Journal, ids: readonly number[]): number {
  return inTransaction(journal, () => {
    const { changes } = journal
      .prepare(`UPDATE trades SET deleted_at = NULL
        WHERE deleted_at IS NOT NULL AND id IN (SELECT value FROM json_each(?))
          AND account NOT IN (SELECT name FROM accounts WHERE deleted_at IS NOT NULL)`)
      .run(JSON.stringify(ids));
    // The account may have been removed for good in the meantime.
    if (changes > 0) syncAccounts(journal);
    return changes;
  });
}

const IN_BIN = {
  id: column<number>('id'),
  symbol: column<string>('symbol'),
  direction: column<Direction>('direction'),
  account: column<string>('account'),
  accountName: column<string>('COALESCE((SELECT display_name FROM accounts WHERE name = account), account)'),
  entryTime: column<string>('entry_time'),
  deletedAt: column<string>('deleted_at'),
  grossPnl: column<number>('gross_pnl'),
  commission: column<number>('COALESCE(commission_override, rate_commission, commission)'),
};

/** The trades in the bin, latest deletion first; those deleted with their account are listed under it instead. */
export function listDeletedTrades(journal: Journal): DeletedTrade[] {
  return journal
    .prepare<[], RowOf<typeof IN_BIN>>(
      `SELECT ${selectList(IN_BIN)} FROM trades WHERE deleted_at IS NOT NULL AND deleted_with_account = 0
      ORDER BY deleted_at DESC, entry_time DESC, id DESC`,
    )
    .all()
    .map(({ grossPnl, commission, ...trade }) => ({ ...trade, netPnl: netPnl({ grossPnl, commission }) }));
}

/**
 * Removes deleted trades for good and answers the names of their screenshot files, for the caller to delete once
 * the change is committed. With `remember`, an imported trade stays out when its file is imported again.
 */
export function purgeTrades(journal: Journal, ids: readonly number[], remember = true): string[] {
  const list = JSON.stringify(ids);
  return inTransaction(journal, () => {
    const files = journal
      .prepare<[string], string>(
        `SELECT file_name FROM screenshots JOIN trades ON trades.id = trade_id
        WHERE trades.deleted_at IS NOT NULL AND trade_id IN (SELECT value FROM json_each(?))
        ORDER BY screenshots.id`,
      )
      .pluck()
      .all(list);
    if (remember) rememberTrades(journal, list);
    journal
      .prepare('DELETE FROM trades WHERE deleted_at IS NOT NULL AND id IN (SELECT value FROM json_each(?))')
      .run(list);
    return files;
  });
}

const REMEMBERED = {
  tradeKey: column<string>('trade_key'),
  account: column<string>('account'),
  symbol: column<string>('symbol'),
  direction: column<Direction>('direction'),
  quantity: column<number>('quantity'),
  entryPrice: column<number>('entry_price'),
  exitPrice: column<number>('exit_price'),
  entryTime: column<string>('entry_time'),
  grossPnl: column<number>('gross_pnl'),
  sourceId: column<string | null>('source_id'),
  route: column<Route>(ROUTE),
  timeZone: column<string | null>('time_zone'),
  moments: column<string | null>('moments_json'),
  originalJson: column<string | null>('original_json'),
};

function rememberTrades(journal: Journal, idList: string): void {
  const removedAt = new Date().toISOString();
  const trades = journal
    .prepare<[string], RowOf<typeof REMEMBERED>>(
      `SELECT ${selectList(REMEMBERED)} FROM trades
      WHERE deleted_at IS NOT NULL AND platform <> 'manual' AND id IN (SELECT value FROM json_each(?))`,
    )
    .all(idList);
  const remember = insertRows(journal, 'removed_trades', 'ON CONFLICT (trade_key) DO NOTHING');
  for (const trade of trades) {
    // The next import brings the trade as it first came, not as the trader corrected it.
    const fields = importedFields(trade.originalJson) ?? trade;
    remember({
      trade_key: trade.tradeKey,
      account: fields.account,
      symbol: fields.symbol,
      direction: fields.direction,
      quantity: fields.quantity,
      entry_price: fields.entryPrice,
      exit_price: fields.exitPrice,
      entry_time: fields.entryTime,
      gross_pnl: fields.grossPnl,
      removed_at: removedAt,
      source_id: trade.sourceId,
      // Another journal's trades are kept out like the study's: no list knows them by their keys.
      from_study: trade.route === 'list' ? 0 : 1,
      time_zone: trade.timeZone,
      moments_json: trade.moments,
    });
  }
}

/**
 * The deleted trades that may come back with a batch, by their places there: those removed for good by any route, those
 * in the bin only by their own or with their key. Trades of a deleted account are left alone: they would only be deleted
 * again, without their notes.
 */
export function deletedInBatch(
  journal: Journal,
  trades: readonly ImportedTrade[],
  { stored, keys }: FoundTrades,
  route: Route,
): Map<number, KnownTrade> {
  const inBin = new Set(
    journal.prepare<[], string>('SELECT name FROM accounts WHERE deleted_at IS NOT NULL').pluck().all(),
  );
  const accountOf = journal.prepare<[number], string>('SELECT account FROM trades WHERE id = ?').pluck();
  const mayComeBack = ([index, known]: [number, KnownTrade]) => {
    const trade = trades[index];
    if (!known.deleted || !trade || inBin.has(trade.account) || inBin.has(accountOf.get(known.id) ?? '')) return false;
    const isOwn = known.route === route && (route === 'list' || known.sourceId === trade.sourceId);
    return known.id < 0 || known.tradeKey === keys[index] || isOwn;
  };
  return new Map([...stored].filter(mayComeBack));
}

/** The ids of those that are simulated: a practice run that is repeated brings the same trades once more. */
export function simulatedOf(trades: readonly ImportedTrade[], deleted: ReadonlyMap<number, KnownTrade>): number[] {
  return [...deleted].filter(([index]) => trades[index]?.isSim).map(([, { id }]) => id);
}

/** Removes deleted trades for good without a memory of them, and forgets removed ones; answers like `purgeTrades`. */
export function forgetTrades(journal: Journal, ids: readonly number[]): string[] {
  journal
    .prepare('DELETE FROM removed_trades WHERE -rowid IN (SELECT value FROM json_each(?))')
    .run(JSON.stringify(ids));
  return purgeTrades(journal, ids, false);
}
