import type { Journal } from '../database';
import { STUDY_SOURCE } from '../matching/storedFills';

/** Answers which of a product and its micro an account trades under the full-size symbol, as far as is known. */
export type TradedSymbols = (account: string, fullSize: string, micro: string) => readonly string[];

/**
 * What the journal's trades tell of it: one without a result may stand under the wrong symbol, unless the companion
 * study has named it, and a micro that came in as such says that its account's lists name them.
 */
export function tradedSymbols(journal: Journal): TradedSymbols {
  const find = journal
    .prepare<{ account: string; fullSize: string; micro: string }, string>(
      `SELECT DISTINCT symbol FROM trades
      WHERE account = @account AND symbol IN (@fullSize, @micro) AND (gross_pnl <> 0 OR source_id IS NOT NULL)
        AND (symbol = @fullSize OR reported_symbol = @fullSize OR source_file = '${STUDY_SOURCE}')`,
    )
    .pluck();
  return (account, fullSize, micro) => find.all({ account, fullSize, micro });
}
