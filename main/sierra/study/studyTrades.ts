import { parseSymbol } from '../../../shared/trades/contracts';
import type { Direction, ImportedTrade } from '../../../shared/trades/trade';
import type { StudyBracket, StudyFile, StudyFill } from './studyFile';
import { buildTrade, type OpenTrade } from './tradeFromFills';

export type StudyTrades = { trades: ImportedTrade[]; unknownProducts: string[] };

/** The finished trades of a fills file, with times on the clock of the zone. */
export function tradesFromStudy({ fills, brackets }: StudyFile, zone: string): StudyTrades {
  const bracketOf = new Map(brackets.map((bracket) => [orderKey(bracket), bracket]));
  const trades: ImportedTrade[] = [];
  const unknownProducts = new Set<string>();
  for (const group of groupFills(fills)) {
    for (const finished of followPosition(group)) {
      const trade = buildTrade(finished, bracketOf.get(orderKey(finished.entries[0].fill)), zone);
      if (trade) trades.push(trade);
      else unknownProducts.add(parseSymbol(finished.entries[0].fill.symbol).contract);
    }
  }
  return { trades, unknownProducts: [...unknownProducts] };
}

function orderKey({ account, symbol, order }: StudyFill | StudyBracket): string {
  return `${account}|${symbol}|${order}`;
}

/** The study may write a fill again: two lines with one key are one fill. */
function fillKey(fill: StudyFill): string {
  const id = fill.execution || `${fill.time}|${fill.quantity}|${fill.price}|${fill.position}`;
  return `${orderKey(fill)}|${id}`;
}

/** The fills of each account and symbol in the order of their times, each once. */
function groupFills(fills: readonly StudyFill[]): StudyFill[][] {
  const seen = new Set<string>();
  const groups = new Map<string, StudyFill[]>();
  for (const fill of fills) {
    const key = fillKey(fill);
    if (seen.has(key)) continue;
    seen.add(key);
    const name = `${fill.account}|${fill.symbol}`;
    const group = groups.get(name);
    if (group) group.push(fill);
    else groups.set(name, [fill]);
  }
  return [...groups.values()].map((group) => group.sort((a, b) => a.time - b.time));
}

/** Follows the position from flat to flat. What is still open at the end isn't a trade yet. */
function followPosition(fills: readonly StudyFill[]): OpenTrade[] {
  const finished: OpenTrade[] = [];
  let open: OpenTrade | null = null;
  for (const fill of fills) {
    const direction: Direction = fill.side === 'buy' ? 'long' : 'short';
    const before = fill.position - (direction === 'long' ? fill.quantity : -fill.quantity);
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
        finished.push(open);
        open = null;
      }
    }
    if (remaining > 0) {
      if (open) open.entries.push({ fill, quantity: remaining });
      else open = { direction, entries: [{ fill, quantity: remaining }], exits: [] };
    }
  }
  return finished;
}
