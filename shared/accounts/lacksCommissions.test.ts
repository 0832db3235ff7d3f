/*
 * Checks two questions on the same trades and rates: whether the shown results lack commissions,
 * and whether known rates still wait to be applied. Both look through the whole journal for a real
 * trade with a commission, but the first then asks for rates of the shown trades alone.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import { type CommissionSettings, DEFAULT_COMMISSION_SETTINGS } from './commissions';
import { awaitsRecompute, lacksCommissions } from './lacksCommissions';

const es = testTrade();
const nq = testTrade({ symbol: 'NQ' });
const practice = testTrade({ isSim: true, account: 'Sim1' });
/**
 * One such real trade in the journal makes both answers false, even when it isn't shown; as a
 * practice trade it changes nothing.
 */
const charged = testTrade({ commission: 4 });

// A rate of 0 means that nothing is lacking, while an unknown rate still counts as lacking. Only a
// rate above 0 makes a trade await the recompute.
it.each<{
  name: string;
  shown: (typeof es)[];
  others?: (typeof es)[];
  rates?: Partial<CommissionSettings>;
  lacks: boolean;
  awaits?: boolean;
}>([
  { name: 'no trade has one', shown: [es, practice], lacks: true },
  { name: 'practice trades alone are shown', shown: [practice], others: [es], lacks: false },
  { name: 'another real trade has one', shown: [es], others: [charged], lacks: false },
  { name: 'only practice has one', shown: [es], others: [{ ...charged, isSim: true }], lacks: true },
  { name: 'the broker charges nothing', shown: [es, nq], rates: { defaultRate: 0 }, lacks: false },
  { name: 'one symbol is free', shown: [es, nq], rates: { symbolRates: { ES: 0 } }, lacks: true },
  { name: 'only the free symbol is shown', shown: [es], others: [nq], rates: { symbolRates: { ES: 0 } }, lacks: false },
  {
    name: 'a 0 was typed on each',
    shown: [testTrade({ commissionOverride: 0 })],
    rates: { defaultRate: 4 },
    lacks: false,
  },
  {
    name: 'the rates came later',
    shown: [es],
    rates: { accountRates: { Live: { ES: 4 } } },
    lacks: true,
    awaits: true,
  },
  {
    name: 'only practice has a rate',
    shown: [es, practice],
    rates: { accountRates: { Sim1: { ES: 4 } } },
    lacks: true,
  },
])('knows whether commissions are missing where $name', ({ shown, others = [], rates, lacks, awaits = false }) => {
  const settings = { ...DEFAULT_COMMISSION_SETTINGS, ...rates };
  const allTrades = [...shown, ...others];
  expect([lacksCommissions(shown, allTrades, settings), awaitsRecompute(allTrades, settings)]).toEqual([lacks, awaits]);
});
