import { noteLead } from './noteTags';
import { stopPriceProblem } from './risk';
import type { Direction } from './trade';

/**
 * The stop that the trader wrote at the head of an order note ("4500.25|Breakout"), or null.
 * Only the first note counts, and only a plain price on the losing side of the entry.
 */
export function stopFromOrderText(notes: readonly string[], direction: Direction, entryPrice: number): number | null {
  const lead = noteLead(notes.find((note) => note.trim() !== '') ?? '');
  if (!/^\d+(\.\d+)?$/.test(lead)) return null;
  const price = Number(lead);
  return stopPriceProblem(direction, entryPrice, price) ? null : price;
}
