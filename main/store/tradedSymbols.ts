import type { Journal } from './database';

/**
 * Which of two symbols an account has traded, as far as its trades tell: one without a result may stand under the wrong
 * one, unless the companion study has named it.
 */
export function tradedSymbols(journal: Journal, account: string, symbol: string, other: string): string[] {
  return journal
    .prepare<string[], string>(
      `SELECT DISTINCT symbol FROM trades
      WHERE account = ? AND symbol IN (?, ?) AND (gross_pnl <> 0 OR source_id IS NOT NULL)`,
    )
    .pluck()
    .all(account, symbol, other);
}
