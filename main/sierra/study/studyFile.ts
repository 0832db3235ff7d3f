import { isTradeDay } from '../../../shared/trades/isTradeDay';
import { isFiniteNumber, isRecord } from '../../../shared/values/checks';
import { parseJson } from '../../../shared/values/parseJson';
import { LARGEST_AMOUNT } from '../largestAmount';
import { isoInstant } from './isoInstant';

type OrderLine = { symbol: string; account: string; order: number };

/** One fill of an order; `position` is the position after it, negative when short. */
export type StudyFill = OrderLine & {
  time: number;
  side: 'buy' | 'sell';
  quantity: number;
  price: number;
  position: number;
  isSim: boolean;
  execution: string;
  note: string;
  /** No trade has such a day or such numbers. It still counts in the position, which the next fills go on from. */
  isAbsurd: boolean;
};

/** The stop and target attached to an order. */
export type StudyBracket = OrderLine & { stop: number | null; target: number | null };

export type StudyFile = { fills: StudyFill[]; brackets: StudyBracket[] };

/** Reads a fills file of the companion study; a line that isn't whole yet or isn't understood is passed over. */
export function parseStudyFile(text: string): StudyFile {
  const file: StudyFile = { fills: [], brackets: [] };
  for (const line of text.split(/\r?\n/)) {
    const value = parseJson(line);
    if (!isRecord(value) || value.v !== 1) continue;
    const { symbol, account, order } = value;
    if (typeof symbol !== 'string' || typeof account !== 'string' || !isFiniteNumber(order)) continue;
    if (value.kind === 'bracket') {
      file.brackets.push({ symbol, account, order, stop: priceOf(value.stop), target: priceOf(value.target) });
    } else if (value.kind === 'fill') {
      const fill = readFill(value);
      if (fill) file.fills.push({ symbol, account, order, ...fill });
    }
  }
  return file;
}

function readFill(value: Record<string, unknown>): Omit<StudyFill, keyof OrderLine> | null {
  const { time: written, side, qty, price, position, exec, note } = value;
  if (typeof written !== 'string') return null;
  const time = isoInstant(written);
  if (Number.isNaN(time) || (side !== 'buy' && side !== 'sell')) return null;
  if (!isFiniteNumber(qty) || qty <= 0 || !isFiniteNumber(price) || !isFiniteNumber(position)) return null;
  return {
    time,
    side,
    quantity: qty,
    price,
    position,
    isSim: value.sim === true,
    execution: typeof exec === 'string' ? exec : '',
    note: typeof note === 'string' ? note : '',
    isAbsurd:
      !isTradeDay(written.slice(0, 10)) ||
      Math.abs(price) > LARGEST_AMOUNT ||
      Math.max(qty, Math.abs(position)) > LARGEST_POSITION,
  };
}

const LARGEST_POSITION = 1e6;

function priceOf(value: unknown): number | null {
  return isFiniteNumber(value) ? value : null;
}
