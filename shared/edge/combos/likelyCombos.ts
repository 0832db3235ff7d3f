import { roundCents } from '../../values/money';
import { yearsSpanned } from '../spans';
import { comboScore } from './comboScore';
import { type ComboTable, LOST, WON } from './comboTable';
import { isShownFirst } from './isShownFirst';
import { type SearchPart, searchCombos } from './searchCombos';
import { firstWith, type TradesByKey, tradesByKey, tradesWith } from './tradesByKey';

/** Two or three keys, by their numbers, and the places of the trades that have them all. */
export type FoundCombo = { keys: number[]; score: number; trades: number[] };

/** The surest first. */
export type LikelyCombos = {
  wins: FoundCombo[];
  losses: FoundCombo[];
  /** The losses that a plan may leave out by itself. */
  avoidable: FoundCombo[];
};

export type ComboQuestion = {
  table: ComboTable;
  minTrades: number;
  /** Which of how many parts of the search is meant, when it isn't the whole. */
  part?: SearchPart;
};

type Candidate = { keys: number[]; score: number };

/** How far from the usual win rate a combination must lie. */
const LIKELY_SCORE = 1;
const MOST = 8;
const WHOLE: SearchPart = { at: 0, of: 1 };

/** The combinations that win, or lose, clearly more often than usual; those of a season need trades of two years. */
export function likelyCombos({ table, minTrades, part = WHOLE }: ComboQuestion, most = MOST): LikelyCombos {
  const lists = tradesByKey(table);
  const usual = usualRate(table);
  const wins: Candidate[] = [];
  const losses: Candidate[] = [];
  const avoidable: Candidate[] = [];
  const shown = ({ keys }: Candidate) => ({ keys, first: firstWith(table, lists, keys) });
  const addTo = (list: Candidate[], found: Candidate) => {
    const { keys, score } = found;
    const place = list.findIndex((other) =>
      score === other.score ? isShownFirst(table, shown(found), shown(other)) : Math.abs(score) > Math.abs(other.score),
    );
    if ((place < 0 && list.length === most) || !isLasting(table, lists, keys)) return;
    list.splice(place < 0 ? list.length : place, 0, found);
    if (list.length > most) list.pop();
  };
  searchCombos(table, lists, minTrades, part, (keys, { won, lost, total }) => {
    const score = comboScore(won, won + lost, usual);
    if (Math.abs(score) < LIKELY_SCORE || roundCents(total) * score <= 0) return;
    addTo(score > 0 ? wins : losses, { keys, score });
    if (score < 0 && keys.every((key) => table.avoidable[key])) addTo(avoidable, { keys, score });
  });
  const withTrades = (found: Candidate) => ({ ...found, trades: tradesWith(table, lists, found.keys) });
  return { wins: wins.map(withTrades), losses: losses.map(withTrades), avoidable: avoidable.map(withTrades) };
}

/** The search in so many parts, which can run side by side. */
export function splitLikely(question: ComboQuestion, parts: number): ComboQuestion[] {
  return Array.from({ length: parts }, (_, at) => ({ ...question, part: { at, of: parts } }));
}

/** What the whole search would have found, from what its parts found. */
export function joinLikely(found: readonly LikelyCombos[], table: ComboTable, most = MOST): LikelyCombos {
  const shown = ({ keys, trades }: FoundCombo) => ({ keys, first: trades[0] ?? 0 });
  const surest = (list: FoundCombo[]) =>
    list
      .sort((a, b) => Math.abs(b.score) - Math.abs(a.score) || (isShownFirst(table, shown(a), shown(b)) ? -1 : 1))
      .slice(0, most);
  return {
    wins: surest(found.flatMap(({ wins }) => wins)),
    losses: surest(found.flatMap(({ losses }) => losses)),
    avoidable: surest(found.flatMap(({ avoidable }) => avoidable)),
  };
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
  return yearsSpanned(tradesWith(table, lists, keys).map((place) => table.years[place] ?? 0)) > 1;
}
