/*
 * Gives the word shown for a trade's direction.
 */
import type { Direction } from '../../../shared/trades/trade';

export function sideLabel(direction: Direction): string {
  // Whatever isn't 'long' reads as Short.
  return direction === 'long' ? 'Long' : 'Short';
}
