import { expect, it } from 'vitest';
import type { StoredTrade } from '../../shared/trades/trade';
import { patchTrades } from './patchTrades';

const trade = (id: number, journalNote = '') => ({ id, journalNote }) as StoredTrade;

it('puts fresh trades in their places and leaves all others the same objects', () => {
  const list = [trade(3), trade(2), trade(1)];
  const fresh = trade(2, 'moved the stop');
  const patched = patchTrades(list, [fresh, trade(9)]);
  expect(patched).toEqual([list[0], fresh, list[2]]);
  expect(patched[0]).toBe(list[0]);
  expect(patched[2]).toBe(list[2]);
});
