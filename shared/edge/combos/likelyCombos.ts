import { roundCents } from '../../values/money';
import { comboScore } from './comboScore';
import { type ComboTable, LOST, WON } from './comboTable';
import { isShownFirst } from './isShownFirst';
import { searchCombos } from './searchCombos';
import { type TradesByKey, tradesByKey, tradesWith } from './tradesByKey';

/** Two or three keys, by their numbers, and the places of the trades that have them all. */
export type FoundCombo = { keys: number[]; trades: number[] };

/** The surest first. */
export type LikelyCombos = { wins: FoundCombo[]; losses: FoundCombo[] };

type Candidate = { keys: number[]; score: number };

/** How far from the usual win rate a combination must lie. */
const LIKELY_SCORE = 1;

/** The combinations that win, or lose, clearly more often than usual; those of a season need trades of two years. */
export function likelyCombos(table: ComboTable, minTrades: number, most = 8): LikelyCombos {
  const lists = tradesByKey(table);
  const usual = usualRate(table);
  const wins: Candidate[] = [];
  const losses: Candidate[] = [];
  searchCombos(table, lists, minTrades, (keys, { won, lost, total }) => {
    const score = comboScore(won, won + lost, usual);
    if (Math.abs(score) < LIKELY_SCORE || roundCents(total) * score <= 0) return;
    const list = score > 0 ? wins : losses;
    const place = list.findIndex((other) =>
      score === other.score ? isShownFirst(table, lists, keys, other.keys) : Math.abs(score) > Math.abs(other.score),
    );
    if ((place < 0 && list.length === most) || !isLasting(table, lists, keys)) return;
    list.splice(place < 0 ? list.length : place, 0, { keys, score });
    if (list.length > most) list.pop();
  });
  const found = ({ keys }: Candidate) => ({ keys, trades: tradesWith(table, lists, keys) });
  return { wins: wins.map(found), losses: losses.map(found) };
}

function usualRate({ outcomes }: ComboTable): number {
  let won = 0;
  let lost = 0;
  for (const outcome of outcomes) {
    if (outcome === WON) won += 1;
    else if (outcome === LOST) lost += 1;
  }
  return won + lost === 0 ? 0 : won / (won + lost);
}

function isLasting(table: ComboTable, lists: TradesByKey, keys: readonly number[]): boolean {
  if (!keys.some((key) => table.seasonal[key])) return true;
  return new Set(tradesWith(table, lists, keys).map((place) => table.years[place])).size > 1;
}
