/*
 * Makes the sample's trades from a fixed seed. It picks the traded days, spreads the number of
 * trades over them and then builds each day's trades in order. A map of net results per account
 * runs through all days, so the choice of account can depend on what came before. Days and trades
 * must therefore be made first to last, and a draw added anywhere changes all that follow.
 */
import { makeTrade } from '../bench/makeTrades';
import { addDays } from '../shared/time/tradingDay';
import { isWeekend } from '../shared/time/weekdays';
import { findContract } from '../shared/trades/contracts';
import type { ImportedTrade } from '../shared/trades/trade';
import { seededRandom } from '../shared/values/seededRandom';
import { accountOn } from './accounts';
import { FIRST_DAY, LAST_DAY, type MarketRoot, marketPrice, stopTicks } from './markets';

const TRADES = 700;
/** The New York session; the trader is done half an hour before its end. */
const OPEN = 9.5 * 3600 + 40;
/**
 * Seconds, as is OPEN: from 9:30:40 these 5 hours and 54 minutes reach 15:24:40.
 */
const SESSION = 5.9 * 3600;
const LONGEST = 40 * 60;

/** Holidays and time off, first and last day. */
const AWAY: readonly [from: string, to: string][] = [
  ['2025-05-26', '2025-05-26'],
  ['2025-07-03', '2025-07-04'],
  ['2025-08-11', '2025-08-22'],
  ['2025-11-27', '2025-11-28'],
  ['2025-12-23', '2026-01-02'],
  ['2026-02-16', '2026-02-16'],
  ['2026-04-03', '2026-04-03'],
  ['2026-05-25', '2026-05-25'],
];

/** Months in which the trader's share of wins was another than usual. */
const FORM: Record<string, number> = {
  '2025-04': 0.3,
  '2025-10': 0.26,
  '2026-01': 0.46,
  '2026-03': 0.3,
  '2026-05': 0.46,
};
/**
 * Used when neither the account nor the month in FORM sets a share of wins.
 */
const USUAL_FORM = 0.41;

/** Fourteen months of one trader, first trade first. Times are those of the exchange. */
export function sampleTrades(): ImportedTrade[] {
  const random = seededRandom(20260610);
  const days = tradedDays(random);
  // Every traded day starts with one trade and the last with four; the loop hands out the rest one
  // by one, so the total is TRADES.
  const counts = days.map((day): number => (day === LAST_DAY ? 4 : 1));
  for (let left = TRADES - counts.reduce((sum, count) => sum + count); left > 0; left -= 1) {
    const day = Math.floor(random() * days.length);
    counts[day] = (counts[day] ?? 0) + 1;
  }
  const results = new Map<string, number>();
  return days.flatMap((day, index) => tradesOf(day, counts[index] ?? 0, results, random));
}

function tradedDays(random: () => number): string[] {
  const days: string[] = [];
  for (let day = FIRST_DAY; day <= LAST_DAY; day = addDays(day, 1)) {
    const away = AWAY.some(([from, to]) => day >= from && day <= to);
    // Only working days outside AWAY use up a draw, and about 12 percent of them are dropped. The
    // last day needs no draw to be kept.
    if (!isWeekend(day) && !away && (day === LAST_DAY || random() > 0.12)) days.push(day);
  }
  return days;
}

function tradesOf(day: string, count: number, results: Map<string, number>, random: () => number): ImportedTrade[] {
  // Most trades fall into the first hours.
  const startOf = (place: number) => OPEN + (place / count) ** 1.5 * SESSION;
  return Array.from({ length: count }, (_, place) => {
    // The time until the next slot. The entry falls into its first 40 percent and the trade may
    // last half of it, so trades within that limit don't overlap. With four trades, the second
    // slot starts at an eighth of the session, about 44 minutes in.
    const room = startOf(place + 1) - startOf(place);
    const entrySecond = startOf(place) + random() * room * 0.4;
    const root = pickMarket(random);
    // The stop also sets the size: a risk of 200 with 40 ticks at 0.50 each gives 10 contracts,
    // and never fewer than one.
    const stop = Math.round(stopTicks(root) * (0.7 + random() * 0.7));
    const account = accountOn(day, results, random);
    const trade = makeTrade(
      {
        ...account,
        day,
        entrySecond,
        longest: Math.min(LONGEST, room * 0.5),
        root,
        price: marketPrice(root, Date.parse(day) + entrySecond * 1000),
        quantity: Math.max(1, Math.round(account.risk / (stop * (findContract(root)?.tickValue ?? 1)))),
        stop,
        wins: account.wins ?? FORM[day.slice(0, 7)] ?? USUAL_FORM,
      },
      random,
    );
    const { grossPnl, commission } = trade;
    // Added before the next trade is made, because accountOn is given this map.
    results.set(trade.account, (results.get(trade.account) ?? 0) + grossPnl - commission);
    return trade;
  });
}

/**
 * MNQ gets 60 percent of the trades, MES 25 and MGC 15.
 */
function pickMarket(random: () => number): MarketRoot {
  const luck = random();
  if (luck < 0.6) return 'MNQ';
  return luck < 0.85 ? 'MES' : 'MGC';
}
