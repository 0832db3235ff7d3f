import type { Exits } from '../../edge/simulation/exits';
import type { PropRules } from '../../prop/propRules';
import { seededRandom } from '../../values/seededRandom';
import { packDays, type SimDays, type SimTrade } from './simDays';

/**
 * Simulated days, a list of trades for each, one after the other; a bare number is the result of one contract without
 * open profit or loss.
 */
export function simDays(...days: (number | Partial<SimTrade>)[][]): SimDays & Exits {
  const packed = packDays(
    days.map((day) =>
      day.map((trade) => ({
        net: 0,
        mfe: 0,
        mae: 0,
        contracts: 1,
        ...(typeof trade === 'number' ? { net: trade } : trade),
      })),
    ),
  );
  const places = Int32Array.from(packed.net.keys());
  return {
    ...packed,
    ended: places,
    endedBefore: places,
    own: new Int32Array(),
    ownEnds: new Int32Array(places.length),
  };
}

/** Days of one to five trades, of 1 to 8 contracts, whose amounts have odd cents. */
export function randomDays(count: number, seed: number): SimDays {
  const random = seededRandom(seed);
  const amount = (most: number) => Math.round(random() * most * 100) / 100;
  return simDays(
    ...Array.from({ length: count }, () =>
      Array.from({ length: 1 + Math.floor(random() * 5) }, () => {
        const [up, down] = [amount(600), amount(600)];
        const net = Math.round((random() * (up + down) - down) * 100) / 100;
        return { net, mfe: up, mae: -down, contracts: 1 + Math.floor(random() * 8) };
      }),
    ),
  );
}

/** The rules of firms that differ in what a simulation has to look at. */
export function ruleChanges(): { name: string; rules: Partial<PropRules> }[] {
  return [
    { name: 'end of day', rules: {} },
    { name: 'static', rules: { drawdownMode: 'static' } },
    { name: 'intraday', rules: { drawdownMode: 'intraday' } },
    { name: 'a daily limit that fails the account', rules: { dailyLossLimit: 900, dailyLossBreaches: true } },
  ];
}
