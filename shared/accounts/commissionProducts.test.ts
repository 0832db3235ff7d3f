/*
 * Checks the order of the rate table's rows and the names given to symbols outside the contract
 * table.
 */
import { expect, it } from 'vitest';
import { commissionProducts } from './commissionProducts';

it('lists the known markets, and first what was traded', () => {
  // MNQ lifts the whole row of NQ, its full-size contract. MNQ and ES are known and add no row; ZM
  // and FDAXU6 add one each.
  const products = commissionProducts(['ZM', 'MNQ', 'FDAXU6', 'ES'], ['MNQ', 'FDAXU6']);
  expect(products.slice(0, 3)).toEqual([
    { name: 'E-mini Nasdaq-100', full: 'NQ', micro: 'MNQ' },
    { name: 'In your journal', full: 'FDAXU6' },
    { name: 'E-mini S&P 500', full: 'ES', micro: 'MES' },
  ]);
  expect(products).toHaveLength(23);
  expect(products.at(-1)).toEqual({ name: 'Added by you', full: 'ZM' });
});
