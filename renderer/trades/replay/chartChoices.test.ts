/*
 * Checks how a chart's symbol is matched to a trade's, and which charts are offered in which
 * order.
 */
import { expect, it } from 'vitest';
import type { StudyChart } from '../../../shared/settings/study';
import { chartChoices, isContractOf } from './chartChoices';

// ESZ245 fails because Z245 is no expiry, and ES alone because it is a known product without one.
// FDAXU6 passes as a whole contract, its product being unknown.
it.each([
  ['ESZ4', 'ES', true],
  ['esz24.CME', 'ES', true],
  ['ESM5_FUT', 'ES', true],
  ['MESZ4', 'ES', false],
  ['ESZ245', 'ES', false],
  ['ES', 'ES', false],
  ['FDAXU6.EUREX', 'FDAXU6', true],
  ['ESZ4', '', false],
])('%s is a contract of "%s": %s', (chart, root, expected) => expect(isContractOf(chart, root)).toBe(expected));

/**
 * Connected and on Sim1 unless a case says otherwise; equal lastSeen values leave charts in the
 * order given.
 */
function chart(symbol: string, more: Partial<StudyChart> = {}): StudyChart {
  return {
    symbol,
    account: 'Sim1',
    tradeSymbol: '',
    lastSeen: '2026-06-02T14:00:00Z',
    connected: true,
    version: '1.4.1',
    folder: 'C:/Sierra',
    ...more,
  };
}

// The account asked for is Live throughout. In the first case ESZ6 therefore leads, then ESU6 seen
// at 16:00 before ESM6 at 15:00. In the third, the twins follow the order of the symbols: MNQ
// brings NQM6, then ES brings MESM6.
it.each([
  {
    name: 'the trade’s account before the chart seen last',
    charts: [
      chart('ESM6', { lastSeen: '2026-06-02T15:00:00Z' }),
      chart('ESU6', { lastSeen: '2026-06-02T16:00:00Z' }),
      chart('ESZ6', { account: 'Live' }),
    ],
    symbols: ['ES'],
    expected: ['ESZ6', 'ESU6', 'ESM6'],
  },
  {
    name: 'a chart that trades the contract, once',
    charts: [chart('NQM6'), chart('SPX', { tradeSymbol: 'ESM6.CME' }), chart('ESM6', { connected: false })],
    symbols: ['ES', 'NQ', 'ES'],
    expected: ['SPX', 'NQM6'],
  },
  {
    name: 'the micro’s or full-size twin first when none fits',
    charts: [chart('CLM6'), chart('MESM6'), chart('NQM6'), chart('ESM6', { connected: false })],
    symbols: ['MNQ', 'ES'],
    expected: ['NQM6', 'MESM6', 'CLM6'],
  },
  {
    name: 'every connected chart when none fits',
    charts: [chart('NQM6'), chart('GCM6', { connected: false }), chart('CLM6')],
    symbols: ['ES'],
    expected: ['NQM6', 'CLM6'],
  },
])('offers $name', ({ charts, symbols, expected }) =>
  expect(chartChoices(charts, symbols, 'Live').map(({ symbol }) => symbol)).toEqual(expected),
);
