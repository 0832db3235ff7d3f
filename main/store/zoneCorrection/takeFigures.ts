import type { Journal } from '../database';
import { type PathOwner, pnlPathMover } from '../trades/pnlPathKey';
import { readExits } from '../trades/tradeExits';
import type { Twin } from './findTwins';

/**
 * Gives a listed trade what the price files told of its twin: the study knows the moments of a trade, while the listed
 * one was measured at those of a wrong clock.
 */
export function figureTaker(journal: Journal): (twin: Twin) => void {
  const takeFigures = journal.prepare(`UPDATE trades AS listed SET
      price_mfe = study.price_mfe, price_mae = study.price_mae, price_file = study.price_file,
      post_best = study.post_best, post_ticks = study.post_ticks, post_dollars = study.post_dollars,
      post_seconds = study.post_seconds, post_end = study.post_end, post_until = study.post_until
    FROM trades AS study WHERE listed.id = ? AND study.id = ? AND study.price_file IS NOT NULL`);
  const find = journal.prepare<[number], Omit<PathOwner, 'exits' | 'stopPrice'> & { exits: string }>(
    `SELECT entry_time AS entryTime, entry_price AS entryPrice, quantity, exits_json AS exits FROM trades WHERE id = ?`,
  );
  const movePath = pnlPathMover(journal);
  return ({ study, listed: { id } }) => {
    takeFigures.run(id, study.id);
    const listed = find.get(id);
    if (!listed) return;
    movePath(
      { ...study.before, ...study.after, id: study.id },
      { ...listed, exits: readExits(listed.exits) ?? [], id },
    );
  };
}
