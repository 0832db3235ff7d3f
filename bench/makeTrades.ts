/*
 * Draws made-up futures trades from a seeded random source and can turn them into trades as the
 * journal stores them. makeTrades spreads them over weekdays and plans each one; makeTrade then
 * draws its side, result and exits and derives prices and money from whole ticks. The draws of a
 * run share one sequence, so a call of random() added, removed or moved changes what is drawn
 * after it. asStored starts a sequence of its own and leaves the imported trades as they are.
 */
import { sumOf } from '../shared/stats/average';
import { addDays } from '../shared/time/tradingDay';
import { isWeekend } from '../shared/time/weekdays';
import { type ContractSpec, findContract, grossPnl, MONTH_CODES, roundPrice } from '../shared/trades/contracts';
import type { ImportedTrade, StoredTrade, TradeExit } from '../shared/trades/trade';
import { roundCents } from '../shared/values/money';
import { seededRandom } from '../shared/values/seededRandom';

const FIRST_DAY = '2016-01-04';
const YEARS = 10;
const WEEKDAYS_A_YEAR = 261;
/**
 * Seconds since midnight: entries begin at 02:00, and the session of 14 hours ends at 16:00.
 */
const OPEN = 2 * 3600;
const SESSION = 14 * 3600;
const ACCOUNTS = ['Live-2041', 'Live-7730', 'Eval-50K-3', 'Sim1'];
const MARKETS = [
  { root: 'ES', price: 2000 },
  { root: 'MES', price: 2000 },
  { root: 'NQ', price: 4500 },
  { root: 'MNQ', price: 4500 },
  { root: 'CL', price: 45 },
  { root: 'GC', price: 1200 },
];

type Random = () => number;

/** What a trade starts from; everything else about it is drawn. */
type TradePlan = {
  day: string;
  /** Second of the day at which it is entered, and how long it may last. */
  entrySecond: number;
  /**
   * In seconds, like entrySecond.
   */
  longest: number;
  account: string;
  root: string;
  /**
   * Need not lie on a tick; makeTrade rounds it to the nearest one.
   */
  price: number;
  quantity: number;
  /** Distance of the stop in ticks. */
  stop: number;
  /** Share of such trades that win. */
  wins: number;
  isSim?: boolean;
};

/** A trader's ten years, first trade first; the same count and seed always make the same trades. */
export function makeTrades(count: number, seed = 1): ImportedTrade[] {
  const random = seededRandom(seed);
  // For 50,000 trades, 50,000 / 2610 is about 19.2, so 20 a day, and the last falls after 2500
  // weekdays. A small count gets one a day and covers a shorter time.
  const perDay = Math.max(1, Math.ceil(count / (YEARS * WEEKDAYS_A_YEAR)));
  const trades: ImportedTrade[] = [];
  for (let day = FIRST_DAY; trades.length < count; day = addDays(day, 1)) {
    if (isWeekend(day)) continue;
    // The last day takes just what is left of the count.
    const today = Math.min(perDay, count - trades.length);
    // With 20 trades a day a slot is 50,400 / 20 = 2520 s. An entry falls into its first 756 s and
    // the trade lasts at most 1512 s, so it is over before the next slot begins and the trades of
    // the day do not overlap.
    const slot = SESSION / today;
    for (let place = 0; place < today; place += 1) {
      const { root, price } = pick(MARKETS, random);
      // Counts from 0 and lets prices rise over the years: in 2020 it is 4, so ES starts from 2000
      // times 1.48 to 1.58, which is 2960 to 3160.
      const year = Number(day.slice(0, 4)) - 2016;
      const plan: TradePlan = {
        day,
        entrySecond: OPEN + place * slot + random() * slot * 0.3,
        longest: slot * 0.6,
        account: pick(ACCOUNTS, random),
        root,
        price: price * (1 + year * 0.12 + random() * 0.1),
        quantity: 1 + Math.floor(random() * 4),
        stop: 8 + Math.floor(random() * 24),
        wins: 0.38,
      };
      trades.push(makeTrade(plan, random));
    }
  }
  return trades;
}

export function makeTrade(plan: TradePlan, random: Random): ImportedTrade {
  const { day, entrySecond, longest, account, root, price, quantity, stop, wins, isSim = false } = plan;
  const spec = findContract(root);
  if (!spec) throw new Error(`No contract ${root}`);
  const direction = random() < 0.55 ? 'long' : 'short';
  const sign = direction === 'long' ? 1 : -1;
  const entryTick = Math.round(price / spec.tickSize);
  // Ticks count in favour of the trade, whichever side it is on. With a tick of 0.25, a short
  // entered at 2000 has tick 8000, and 8 ticks gained give 7992 * 0.25 = 1998.
  const priceAt = (ticks: number) => roundPrice(root, (entryTick + sign * ticks) * spec.tickSize);

  const gained = ticksGained(stop, wins, random);
  // At least 20 seconds, even where the slot leaves less room.
  const seconds = 20 + random() * Math.max(0, longest - 20);
  const times = { entry: wallTime(day, entrySecond), exit: wallTime(day, entrySecond + seconds) };
  const exits: TradeExit[] = [{ quantity, price: priceAt(gained), time: times.exit }];
  // Some larger trades leave in two steps. Of 4 contracts, 1 goes halfway through the time at half
  // the ticks and 3 at the end, so the exits still add up to the quantity. A single contract skips
  // the draw altogether.
  if (quantity > 1 && random() < 0.4) {
    exits[0] = { quantity: quantity - 1, price: priceAt(gained), time: times.exit };
    // Put in front because it is earlier; the exits stay in order of time.
    exits.unshift({
      quantity: 1,
      price: priceAt(Math.round(gained / 2)),
      time: wallTime(day, entrySecond + seconds / 2),
    });
  }
  // Money for the whole quantity. The open profit and loss below are drawn so that they reach at
  // least as far as the result: with a stop of 16 and 12 ticks lost, the open loss lies between 12
  // and 15 ticks.
  const moneyAt = (ticks: number) => roundCents(ticks * spec.tickValue * quantity);
  return {
    platform: 'sierra-chart',
    account,
    symbol: root,
    contract: contractAt(root, day),
    isSim,
    direction,
    entryTime: times.entry,
    exitTime: times.exit,
    quantity,
    entryPrice: priceAt(0),
    exitPrice: roundPrice(root, sumOf(exits.map((exit) => exit.price * exit.quantity)) / quantity),
    exits,
    grossPnl: grossOf(exits, priceAt(0), direction, spec),
    commission: roundCents(quantity * (spec.fullSizeRoot === undefined ? 4.2 : 1.24)),
    maxOpenProfit: moneyAt(Math.max(0, gained) + Math.floor(random() * 8)),
    maxOpenLoss: -moneyAt(Math.max(0, -gained, Math.floor(random() * stop))),
    stopPrice: random() < 0.85 ? priceAt(-stop) : null,
    targetPrice: random() < 0.5 ? priceAt(stop * 2) : null,
    note: '',
  };
}

/** With two wins for three losses an edge of about a tenth of the risk, as a good trader has it: wins are larger. */
function ticksGained(stop: number, wins: number, random: Random): number {
  // One draw picks the outcome. With wins at 0.38, below 0.05 breaks even, below 0.43 wins and the
  // rest loses. A stop of 20 ticks gives wins of 12 to 50 and losses of 14 to 20, so no loss goes
  // past the stop. On average that is 0.38 * 1.55 - 0.57 * 0.85, about 0.10 of the stop.
  const luck = random();
  if (luck < 0.05) return 0;
  if (luck < 0.05 + wins) return Math.round(stop * (0.6 + random() * 1.9));
  return -Math.round(stop * (0.7 + random() * 0.3));
}

/**
 * Adds up exit by exit instead of using the average exit price, which has been through roundPrice,
 * and rounds to cents once at the end.
 */
function grossOf(exits: readonly TradeExit[], entryPrice: number, direction: 'long' | 'short', spec: ContractSpec) {
  return roundCents(
    exits.reduce(
      (sum, { price, quantity }) => sum + grossPnl({ direction, entryPrice, exitPrice: price, quantity }, spec),
      0,
    ),
  );
}

function contractAt(root: string, day: string): string {
  // The last month of the quarter: May gives ceil(5 / 3) * 3 = 6, so index 5, the code of June.
  // December gives 12, so the year never has to change.
  const quarterEnd = Math.ceil(Number(day.slice(5, 7)) / 3) * 3;
  return `${root}${MONTH_CODES[quarterEnd - 1]}${day.slice(2, 4)}`;
}

function wallTime(day: string, second: number): string {
  // A bare date is parsed as UTC and toISOString writes UTC, so the zone of the computer has no
  // influence. The cut takes off the Z: second 7200 of 2016-01-04 becomes 2016-01-04T02:00:00.000.
  return new Date(Date.parse(day) + Math.round(second * 1000)).toISOString().slice(0, 23);
}

/**
 * The random number has to be below 1 to stay within the list; an empty list throws.
 */
function pick<T>(items: readonly T[], random: Random): T {
  const item = items[Math.floor(random() * items.length)];
  if (item === undefined) throw new Error('Nothing to pick from');
  return item;
}

/** The trades as the journal lists them, latest entry first, with tags, values and what followed the exits. */
export function asStored(trades: readonly ImportedTrade[], seed = 1): StoredTrade[] {
  const random = seededRandom(seed);
  // Ids are given before the order is turned round, so the first trade has id 1 and the list
  // begins with the highest. The trades have to come in order of entry. map has made a new array,
  // so reverse leaves the caller's alone.
  return trades.map((trade, place) => storedTrade(trade, place + 1, random)).reverse();
}

function storedTrade(trade: ImportedTrade, id: number, random: Random): StoredTrade {
  // How far the price ran on after the exit, 0 to 29 ticks in the direction of the trade. The exit
  // time carries no zone, so a Z is added below to read it as UTC.
  const ticksAfter = Math.floor(random() * 30);
  // An unknown symbol counts with ticks of 1 here, where makeTrade throws.
  const { tickSize, tickValue } = findContract(trade.symbol) ?? { tickSize: 1, tickValue: 1 };
  const sign = trade.direction === 'long' ? 1 : -1;
  return {
    ...trade,
    id,
    accountName: trade.account,
    importedCommission: trade.commission,
    importedMaxOpenProfit: trade.maxOpenProfit,
    importedMaxOpenLoss: trade.maxOpenLoss,
    hasImportedExcursion: true,
    priceExcursion: null,
    excursionChoice: null,
    excursionSource: 'import',
    journalNote: random() < 0.3 ? 'Waited for the pullback and took it at the level.' : '',
    bookmarked: random() < 0.02,
    importedStopPrice: trade.stopPrice,
    stopCopiedFrom: null,
    stopOverride: null,
    targetPrice: trade.targetPrice ?? null,
    importedTargetPrice: trade.targetPrice ?? null,
    targetOverride: null,
    riskOverride: null,
    commissionOverride: null,
    screenshotCount: 0,
    edited: false,
    postExit:
      random() < 0.6
        ? {
            bestPrice: roundPrice(trade.symbol, trade.exitPrice + sign * ticksAfter * tickSize),
            ticks: ticksAfter,
            dollars: roundCents(ticksAfter * tickValue * trade.quantity),
            secondsToBest: Math.floor(random() * 3600),
            end: 'cap',
            until: Date.parse(`${trade.exitTime}Z`) + 3_600_000,
          }
        : null,
    tags: [
      { tagId: 1 + Math.floor(random() * 6), score: null },
      { tagId: 7 + Math.floor(random() * 4), score: 1 + Math.floor(random() * 5) },
    ],
    values: random() < 0.5 ? [{ name: 'RSI', value: Math.round(random() * 1000) / 10 }] : [],
  };
}
