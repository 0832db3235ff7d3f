import { instantInZone } from '../../../shared/time/zoneTime';
import { type ContractSpec, pointValue } from '../../../shared/trades/contracts';
import type { ExcursionRow } from './excursionRows';

type TimedExit = { quantity: number; price: number; time: number };

/** A trade with its times as instants, as price records have them. */
export type TimedTrade = Omit<ExcursionRow, 'entryTime' | 'exits'> & {
  spec: ContractSpec;
  /** Money that one contract gains when the price rises by one point; negative for a short trade. */
  perPoint: number;
  entryTime: number;
  /** In the order of their times. */
  exits: TimedExit[];
  /** When the last contract left. */
  exitTime: number;
};

/** Undefined when one of the trade's times can't be read. */
export function timedTrade(row: ExcursionRow, spec: ContractSpec): TimedTrade | undefined {
  const entryTime = instantInZone(row.entryTime, row.zone);
  // Where only whole seconds are told, a trade within one of them was open until some moment of it.
  const isWithinSecond = entryTime % 1000 === 0 && row.exits.every((exit) => exit.time === row.entryTime);
  const exits = row.exits
    .map((exit) => ({ ...exit, time: instantInZone(exit.time, row.zone) + (isWithinSecond ? 999 : 0) }))
    .sort((a, b) => a.time - b.time);
  const exitTime = exits.at(-1)?.time;
  if (exitTime === undefined || [entryTime, ...exits.map((exit) => exit.time)].some(Number.isNaN)) return undefined;
  const perPoint = (row.direction === 'long' ? 1 : -1) * pointValue(spec);
  return { ...row, spec, perPoint, entryTime, exits, exitTime };
}
