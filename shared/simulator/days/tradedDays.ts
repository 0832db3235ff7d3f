import { type Exits, exitsOf, keptExits, markedPlaces } from '../../edge/simulation/exits';
import { fullSizeContracts } from '../../prop/contractLimit';
import { tradesByDay } from '../../stats/tradesByDay';
import type { ValueFunction } from '../../stats/valueFunction';
import { microShare } from '../../trades/contracts';
import { byEntry } from '../../trades/entryOrder';
import { initialRisk, netPnl } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import { compareText } from '../../values/compareText';
import { packDays, type SimDays, type SimTrade, scaled } from './simDays';

/** The trader's days at the size traded, with what it takes to replay them at another. */
export type TradedDays = SimDays &
  Exits & {
    /** What each trade risked; NaN without a risk above 0. */
    risks: Float64Array;
    /** Contracts held, in micros where the market has any. */
    smallest: Float64Array;
  };

export function tradedDays(trades: readonly StoredTrade[], netOf: ValueFunction = netPnl): TradedDays {
  const days = [...tradesByDay(trades.toSorted(byEntry))]
    .sort(([a], [b]) => compareText(a, b))
    .map(([, dayTrades]) => dayTrades);
  const ordered = days.flat();
  const dayOf = days.flatMap((day, number) => day.map(() => number));
  const risks = Float64Array.from(ordered, (trade) => {
    const risk = initialRisk(trade) ?? 0;
    return risk > 0 ? risk : Number.NaN;
  });
  return {
    ...packDays(days.map((day) => day.map((trade) => simTrade(trade, netOf(trade))))),
    ...exitsOf(ordered, dayOf),
    risks,
    smallest: Float64Array.from(ordered, ({ symbol, quantity }) => quantity / microShare(symbol)),
  };
}

/** Of the trades that have a risk: the others can't be sized, and `simDaysFrom` leaves them out of the days. */
export function sizableExits(traded: TradedDays): Exits {
  return keptExits(traded, markedPlaces(Uint8Array.from(traded.risks, (risk) => Number(!Number.isNaN(risk)))));
}

/** The trade with that result; a factor sizes what it held and was open on the way. */
export function simTrade(trade: StoredTrade, net: number, factor = 1): SimTrade {
  const { symbol, quantity, maxOpenProfit: mfe, maxOpenLoss: mae } = trade;
  return { ...scaled({ net: 0, mfe, mae, contracts: fullSizeContracts(symbol, quantity) }, factor), net };
}
