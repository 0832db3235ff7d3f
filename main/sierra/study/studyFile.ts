import { isFiniteNumber, isRecord } from '../../../shared/values/checks';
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

function parseJson(line: string): unknown {
  if (line === '') return undefined;
  try {
    return JSON.parse(line);
  } catch {
    return undefined;
  }
}

function readFill(value: Record<string, unknown>): Omit<StudyFill, keyof OrderLine> | null {
  const { side, qty, price, position, exec, note } = value;
  const time = typeof value.time === 'string' ? isoInstant(value.time) : Number.NaN;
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
  };
}

function priceOf(value: unknown): number | null {
  return isFiniteNumber(value) ? value : null;
}
