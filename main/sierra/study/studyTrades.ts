import { parseSymbol } from '../../../shared/trades/contracts';
import type { Direction, ImportedTrade } from '../../../shared/trades/trade';
import { addToGroup } from '../../../shared/values/groupBy';
import { fillsInOrder, positionBefore } from './fillsInOrder';
import type { StudyBracket, StudyFile, StudyFill } from './studyFile';
import { buildTrade, type FillPart, type OpenTrade } from './tradeFromFills';

export type StudyTrades = {
  trades: ImportedTrade[];
  /** Contracts whose trades were left out because their tick size isn't known. */
  unknownProducts: string[];
  /** How many fills have figures that can't be real; their trades are left out. */
  absurdFills: number;
  /** A trade is left for later: the order that closed it may go on and turn the position. */
  isWaiting: boolean;
};

/** What the lines read so far leave for the next ones, so that those cost no reading of the whole file. */
type ReadFills = {
  seen: Set<string>;
  /** By order, as they followed each other. */
  brackets: Map<string, StudyBracket[]>;
  positions: Map<string, Position>;
  /** By the order that began them. */
  finished: Map<string, OpenTrade>;
  unknownProducts: Set<string>;
  absurdFills: number;
};

/** The fills of one account and symbol, in the order of the file. */
type Position = {
  fills: StudyFill[];
  /** Those since the last finished trade. */
  recent: StudyFill[];
  /** The fill that finished it, and the part of it that began the next trade. */
  last: StudyFill | null;
  reversal: FillPart | null;
  /** How long its last trade is left for the fills that may follow. */
  waitsUntil: number | null;
};

/** By then the rest of an order that turns the position has come. */
export const REST_MS = 3000;

export function noFills(): ReadFills {
  return {
    seen: new Set(),
    brackets: new Map(),
    positions: new Map(),
    finished: new Map(),
    unknownProducts: new Set(),
    absurdFills: 0,
  };
}

/**
 * The trades that the lines of a fills file finish, or give another bracket, with times on the clock of the zone. With
 * the milliseconds of the moment in `now`, one may be left for a later call.
 */
export function tradesFromStudy(
  { fills, brackets }: StudyFile,
  zone: string,
  read = noFills(),
  now = Number.POSITIVE_INFINITY,
): StudyTrades {
  const changed = new Set<OpenTrade>();
  for (const bracket of brackets) {
    const key = orderKey(bracket);
    addToGroup(read.brackets, key, bracket);
    const trade = read.finished.get(key);
    if (trade) changed.add(trade);
  }
  for (const position of addFills(read, fills)) {
    for (const trade of followPosition(position, now)) {
      read.finished.set(orderKey(trade.entries[0].fill), trade);
      changed.add(trade);
    }
  }

  const trades: ImportedTrade[] = [];
  for (const finished of changed) {
    const { fill } = finished.entries[0];
    if ([...finished.entries, ...finished.exits].some((part) => part.fill.isAbsurd)) continue;
    const trade = buildTrade(finished, read.brackets.get(orderKey(fill)) ?? [], zone);
    if (trade) trades.push(trade);
    else read.unknownProducts.add(parseSymbol(fill.symbol).contract);
  }
  return {
    trades,
    unknownProducts: [...read.unknownProducts],
    absurdFills: read.absurdFills,
    isWaiting: [...read.positions.values()].some(isWaiting),
  };
}

function orderKey({ account, symbol, order }: StudyFill | StudyBracket): string {
  return `${account}|${symbol}|${order}`;
}

/** The study may write a fill again: two lines with one key are one fill. */
function fillKey(fill: StudyFill): string {
  const id = fill.execution || `${fill.time}|${fill.quantity}|${fill.price}|${fill.position}`;
  return `${orderKey(fill)}|${id}`;
}

function isWaiting({ waitsUntil }: Position): boolean {
  return waitsUntil !== null;
}

/** Answers the positions that have new fills, or a trade that waits for them. */
function addFills(read: ReadFills, fills: readonly StudyFill[]): Set<Position> {
  const { seen, positions } = read;
  const changed = new Set([...positions.values()].filter(isWaiting));
  for (const fill of fills) {
    const key = fillKey(fill);
    if (seen.has(key)) continue;
    seen.add(key);
    if (fill.isAbsurd) read.absurdFills += 1;
    const name = `${fill.account}|${fill.symbol}`;
    const position = positions.get(name) ?? { fills: [], recent: [], last: null, reversal: null, waitsUntil: null };
    positions.set(name, position);
    const before = position.recent.at(-1) ?? position.last;
    position.fills.push(fill);
    position.recent.push(fill);
    // A fill that comes late may belong to an earlier trade.
    if (position.last && fill.time < position.last.time && before?.position !== positionBefore(fill)) {
      Object.assign(position, { recent: [...position.fills], last: null, reversal: null });
    }
    changed.add(position);
  }
  return changed;
}

/** Follows the position from flat to flat. What is still open at the end isn't a trade yet. */
function followPosition(position: Position, now: number): OpenTrade[] {
  const fills = fillsInOrder(position.recent, position.last?.position ?? 0);
  const finished: OpenTrade[] = [];
  let open = position.reversal && begin(position.reversal);
  let used = 0;
  const waitsUntil = position.waitsUntil ?? now + REST_MS;
  position.waitsUntil = null;
  for (const [index, fill] of fills.entries()) {
    const direction = directionOf(fill);
    const before = positionBefore(fill);
    // The open trade's exit is missing from the file: its position is gone before this fill.
    if (open && (before === 0 || before > 0 !== (open.direction === 'long'))) open = null;
    // The position began before the file's first fill.
    if (!open && before !== 0) continue;

    let remaining = fill.quantity;
    if (open && open.direction !== direction) {
      const closing = Math.min(remaining, Math.abs(before));
      open.exits.push({ fill, quantity: closing });
      remaining -= closing;
      if (closing === Math.abs(before)) {
        const next = remaining > 0 ? fill : fills[index + 1];
        if (!next && now < waitsUntil && hasOwnNote(fill, open)) {
          position.waitsUntil = waitsUntil;
          break;
        }
        finished.push({ ...open, nextOrder: next?.order });
        open = null;
        used = index + 1;
        position.last = fill;
        position.reversal = remaining > 0 ? { fill, quantity: remaining } : null;
      }
    }
    if (remaining > 0) {
      if (open) open.entries.push({ fill, quantity: remaining });
      else open = begin({ fill, quantity: remaining });
    }
  }
  const left = new Set(fills.slice(used));
  position.recent = position.recent.filter((fill) => left.has(fill));
  return finished;
}

/** Where the entries have the same note, or the exit none, it makes no difference whose it is. */
function hasOwnNote({ note }: StudyFill, { entries }: OpenTrade): boolean {
  return note !== '' && entries.every(({ fill }) => fill.note !== note);
}

function begin(entry: FillPart): OpenTrade {
  return { direction: directionOf(entry.fill), entries: [entry], exits: [] };
}

function directionOf({ side }: StudyFill): Direction {
  return side === 'buy' ? 'long' : 'short';
}
