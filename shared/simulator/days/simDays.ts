import { roundCents } from '../../values/money';

/** A trade at its simulated size: its result, and the most that was won (0 or more) and lost (0 or less) on the way. */
export type SimTrade = {
  net: number;
  mfe: number;
  mae: number;
  /** In full-size contracts. */
  contracts: number;
};

/**
 * Trading days in their order, none without trades. The trades of all of them stand in columns: a journal of 50,000
 * goes to a worker at once, and thousands of runs can go over it.
 */
export type SimDays = {
  /** For each day the place after its last trade. */
  ends: Uint32Array;
  net: Float64Array;
  mfe: Float64Array;
  mae: Float64Array;
  contracts: Float64Array;
};

export function packDays(days: readonly (readonly SimTrade[])[]): SimDays {
  const traded = days.filter((day) => day.length > 0);
  let end = 0;
  const ends = Uint32Array.from(traded, (day) => {
    end += day.length;
    return end;
  });
  return { ends, ...columnsOf(traded.flat()) };
}

export function columnsOf(trades: readonly SimTrade[]): Omit<SimDays, 'ends'> {
  const columns = {
    net: new Float64Array(trades.length),
    mfe: new Float64Array(trades.length),
    mae: new Float64Array(trades.length),
    contracts: new Float64Array(trades.length),
  };
  for (const [place, trade] of trades.entries()) {
    columns.net[place] = trade.net;
    columns.mfe[place] = trade.mfe;
    columns.mae[place] = trade.mae;
    columns.contracts[place] = trade.contracts;
  }
  return columns;
}

export function tradeAt({ net, mfe, mae, contracts }: SimDays, place: number): SimTrade {
  return {
    net: net[place] ?? 0,
    mfe: mfe[place] ?? 0,
    mae: mae[place] ?? 0,
    contracts: contracts[place] ?? 0,
  };
}

/** Places of a day's trades: the first, and the one after the last. */
export function placesOfDay({ ends }: Pick<SimDays, 'ends'>, day: number): { from: number; to: number } {
  return { from: ends[day - 1] ?? 0, to: ends[day] ?? 0 };
}

/** The trade at another size. */
export function scaled({ net, mfe, mae, contracts }: SimTrade, factor: number): SimTrade {
  return {
    net: roundCents(net * factor),
    mfe: roundCents(Math.max(0, mfe) * factor),
    mae: roundCents(Math.min(0, mae) * factor),
    contracts: Math.round(contracts * factor * 1000) / 1000,
  };
}
