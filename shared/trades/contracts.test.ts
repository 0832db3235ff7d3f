import { describe, expect, it } from 'vitest';
import {
  detectMicro,
  type Fill,
  findContract,
  grossPnl,
  microOf,
  parseSymbol,
  priceDecimals,
  roundPrice,
  ticksPerContract,
} from './contracts';

const fill = (entryPrice: number, exitPrice: number, changes: Partial<Fill> = {}): Fill => ({
  direction: 'long',
  entryPrice,
  exitPrice,
  quantity: 1,
  ...changes,
});

describe('parseSymbol', () => {
  it.each([
    ['[Sim]MESZ24.CME', { root: 'MES', contract: 'MESZ24', expiry: 'Z24', exchange: 'CME', isSim: true }],
    ['ESZ4', { root: 'ES', contract: 'ESZ4', expiry: 'Z4', isSim: false }],
    ['SILZ24', { root: 'SIL', contract: 'SILZ24', expiry: 'Z24', isSim: false }],
    ['SIZ24', { root: 'SI', contract: 'SIZ24', expiry: 'Z24', isSim: false }],
    [' NQH25.CME (Sim) ', { root: 'NQ', contract: 'NQH25', expiry: 'H25', exchange: 'CME', isSim: false }],
    ['6EZ24.CME.X', { root: '6E', contract: '6EZ24', expiry: 'Z24', exchange: 'CME', isSim: false }],
    ['[Sim]ESZ24_FUT_CME', { root: 'ES', contract: 'ESZ24', expiry: 'Z24', isSim: true }],
    ['ESZ24-CME', { root: 'ES', contract: 'ESZ24', expiry: 'Z24', isSim: false }],
    ['ESZ24 CME (Live)', { root: 'ES', contract: 'ESZ24', expiry: 'Z24', isSim: false }],
    ['ESZ24_FUT.CME', { root: 'ES', contract: 'ESZ24', expiry: 'Z24', exchange: 'CME', isSim: false }],
    ['ESZ24-ESH25.CME', { contract: 'ESZ24-ESH25', exchange: 'CME', isSim: false }],
    ['XYZZ24_FUT_CME', { contract: 'XYZZ24_FUT_CME', isSim: false }],
    ['ESZ2024', { contract: 'ESZ2024', isSim: false }],
    ['ES', { contract: 'ES', isSim: false }],
    ['esz24', { contract: 'esz24', isSim: false }],
    ['[Sim] ESZ24', { contract: ' ESZ24', isSim: true }],
  ])('reads %s', (raw, expected) => expect(parseSymbol(raw)).toEqual(expected));
});

describe('detectMicro', () => {
  it.each([
    { name: 'the P&L of a micro', root: 'ES', fill: fill(5000, 5001), pnl: 5.01, expected: 'MES' },
    { name: 'the P&L of the full size', root: 'ES', fill: fill(5000, 5001), pnl: 50, expected: null },
    { name: 'the P&L of neither', root: 'ES', fill: fill(5000, 5001), pnl: 5.02, expected: null },
    { name: 'no result to tell them apart', root: 'ES', fill: fill(5000, 5000), pnl: 0, expected: null },
    { name: 'a product without a micro', root: 'NG', fill: fill(3, 3.1), pnl: 100, expected: null },
  ])('$name', ({ root, fill, pnl, expected }) => expect(detectMicro(root, fill, pnl)).toBe(expected));
});

it('works out the P&L of a short fill without floating-point noise', () => {
  const gold = findContract('GC');
  // (2650.3 - 2650.1) / 0.1 = 2 ticks x $10 x 3
  expect(gold && grossPnl(fill(2650.3, 2650.1, { direction: 'short', quantity: 3 }), gold)).toBe(60);
  expect(microOf('GC')?.root).toBe('MGC');
  expect(microOf('NG')).toBeUndefined();
});

describe('ticksPerContract', () => {
  const trade = { symbol: 'ES', direction: 'long' as const, entryPrice: 5000, quantity: 2 };
  const exits = [
    { quantity: 1, price: 5001, time: '' },
    { quantity: 1, price: 5000.5, time: '' },
  ];
  it('averages the exits', () => expect(ticksPerContract({ ...trade, exits })).toBe(3)); // (4 + 2) / 2
  it('is unknown without a contract or a quantity', () => {
    expect(ticksPerContract({ ...trade, exits, symbol: 'XYZ' })).toBeNull();
    expect(ticksPerContract({ ...trade, exits, quantity: 0 })).toBeNull();
  });
});

it.each([
  ['BTC', 2],
  ['NG', 3],
  ['HG', 4],
  ['ZB', 5],
  ['ZN', 6],
  ['6J', 7],
  ['ZF', 7],
  ['ZT', 8],
  ['XYZ', 2],
])('shows prices of %s with %i decimals', (root, decimals) => expect(priceDecimals(root)).toBe(decimals));

it('rounds worked-out prices without losing the ticks of small ones', () => {
  expect(roundPrice('6J', 0.0067125)).toBe(0.0067125);
  expect(roundPrice('ES', (5000.25 + 5000.5 + 5000.5) / 3)).toBe(5000.416667);
});
