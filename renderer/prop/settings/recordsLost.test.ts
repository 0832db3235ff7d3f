/*
 * Checks the list of records that a change of rules would remove, using the real functions that
 * build the new rules.
 */
import { expect, it } from 'vitest';
import { APEX } from '../../../shared/prop/firmPresets';
import { testRules } from '../../../shared/prop/testAccount';
import { recordsLost } from './recordsLost';
import { fromFirm, otherFirm, refill } from './refill';

it('names what another firm, or none, would take away, and nothing that stays', () => {
  const fresh = testRules({ firm: 'Another' });
  const used = {
    ...fresh,
    payouts: [{ date: '2026-04-01', amount: 500 }],
    evaluationFee: 149,
    startDate: '2026-03-02',
  };
  expect(recordsLost(fresh, fromFirm(APEX, fresh))).toBeNull();
  expect(recordsLost(used, fromFirm(APEX, used))).toBe('1 payout, $149.00 in fees, the start date');
  // The start date is not listed, because otherFirm carries it over.
  expect(recordsLost(used, otherFirm(used))).toBe('1 payout, $149.00 in fees');
  // Payouts are compared by identity, so this also relies on refill passing the same array on.
  expect(recordsLost(used, refill(used, { size: 100_000 }, []))).toBeNull();
  expect(recordsLost({ ...fresh, fundedAccount: 'PA-1' }, null)).toBe('the link to its funded account');
});
