import type { Journal } from '../database';

/** Forgets what was measured for a trade in the price files. */
export function clearPriceExcursion(journal: Journal, id: number): void {
  journal
    .prepare(`UPDATE trades SET price_mfe = NULL, price_mae = NULL, price_file = NULL, post_best = NULL,
        post_ticks = NULL, post_dollars = NULL, post_seconds = NULL, post_end = NULL, post_until = NULL,
        post_checked = NULL
      WHERE id = ?`)
    .run(id);
}
