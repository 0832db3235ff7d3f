/*
 * Plays pools of days in their own order through accountDays and playAccount and checks how the
 * account ends. Small pools are held against results worked out by hand. Random pools are held
 * against propStatus, which judges the same days as dated trades, and then against themselves with
 * the shortcut for whole days taken away.
 */
import { expect, it } from 'vitest';
import type { PropRules } from '../../prop/propRules';
import { propStatus } from '../../prop/propStatus';
import { fundedRules, testDays, testRules } from '../../prop/testAccount';
import { placesOfDay, type SimDays, tradeAt } from '../days/simDays';
import { randomDays, ruleChanges, simDays } from '../days/testDays';
import { type AccountDays, accountDays } from './accountDays';
import { playAccount } from './playAccount';

/**
 * The callback hands out the places 0, 1, 2 and on, and maxDays is the size of the pool, so one
 * call for each day stays within it. The counter starts anew with each call of this function,
 * which lets two plays of one pool be compared.
 */
function inOrder(days: AccountDays, maxPayouts: number | null = null) {
  let next = 0;
  return playAccount(days, () => next++, { maxDays: days.days.ends.length, maxPayouts });
}

const play = (rules: PropRules, ...days: Parameters<typeof simDays>) => inOrder(accountDays(rules, simDays(...days)));

// Only the fields named in `expected` are compared. The open profit of 1,600 lifts the intraday
// threshold to 51,600 - 2,000 = 49,600, and the close at 49,500 lies below it. At the daily limit
// the trade of -3,000 is never taken: 50,000 - 500 + 100 = 49,600. Six contracts cut to four make
// 300 * 4 / 6 = 200. The static account pays 600 of its first 1,000, then just the 500 made since,
// not the 400 left before.
it.each([
  {
    name: 'survives touching the threshold',
    // A high of 50,000.01 leaves a threshold of 48,000.01; the open loss comes down to just that.
    ended: play(testRules(), [0.01], [-1234.56, { mae: -765.44 }]),
    expected: { outcome: 'unfinished', days: 2 },
  },
  {
    name: 'fails a cent below it',
    ended: play(testRules(), [0.01], [-1234.56, { mae: -765.45 }]),
    expected: { outcome: 'breached', days: 2, balance: 48_000 },
  },
  {
    name: 'fails when the commission takes a day past the daily limit',
    ended: play(
      testRules({ dailyLossLimit: 1000, dailyLossBreaches: true, profitTarget: 1000 }),
      [{ net: -1002.5, mae: -998 }],
      [3000],
    ),
    expected: { outcome: 'breached', days: 1 },
  },
  {
    name: 'fails on a close below a threshold that its own open profit raised',
    ended: play(testRules({ drawdownMode: 'intraday' }), [{ net: -500, mfe: 1600, mae: -100 }]),
    expected: { outcome: 'breached', days: 1 },
  },
  {
    name: 'stops for the day at the daily limit',
    ended: play(testRules({ dailyLossLimit: 500 }), [-500, -3000], [100]),
    expected: { outcome: 'unfinished', balance: 49_600 },
  },
  {
    name: 'takes no trade under a daily limit of 0',
    ended: play(testRules({ dailyLossLimit: 0, profitTarget: 100 }), [500], [500]),
    expected: { outcome: 'unfinished', balance: 50_000 },
  },
  {
    name: 'never passes without a target',
    ended: play(testRules(), [9000]),
    expected: { outcome: 'unfinished' },
  },
  {
    name: 'does not pass while the best day made just its share of the profit',
    ended: play(testRules({ profitTarget: 1000, consistencyPct: 45 }), [639.81], [400], [381.99]), // 639.81 / 1,421.80
    expected: { outcome: 'unfinished' },
  },
  {
    name: 'takes a trade above the contract limit at the limit',
    ended: play(testRules({ maxContracts: 4 }), [{ net: 300, contracts: 6 }]),
    expected: { balance: 50_200 },
  },
  {
    name: 'follows the contract limit as the profit grows',
    // 2 of 4 contracts until 100 are made, then all 4.
    ended: play(
      testRules({ contractScaling: [0, 100].map((profit) => ({ profit, contracts: profit === 0 ? 2 : 4 })) }),
      [
        { net: 200, contracts: 4 },
        { net: 200, contracts: 4 },
      ],
    ),
    expected: { balance: 50_300 },
  },
  {
    name: 'pays out what lies above the safety net, within the cap, after the split',
    ended: play(
      fundedRules({ minPayout: 500, payoutCaps: [600], profitSplitPct: 90 }),
      [2000], // The net is 52,100: too little yet.
      [1000],
      [0],
    ),
    expected: { balance: 52_400, payouts: [{ day: 2, gross: 600, received: 540 }] },
  },
  {
    name: 'pays out of a static account what it made since the last payout, without a safety net',
    ended: play(fundedRules({ drawdownMode: 'static', payoutCaps: [600] }), [1000], [500]),
    expected: { balance: 50_400, payouts: [{ gross: 600 }, { gross: 500 }] },
  },
])('$name', ({ ended, expected }) => expect(ended).toMatchObject(expected));

it.each(ruleChanges())('fails and passes on the day that the record of a real account names: $name', ({ rules }) => {
  const ends = new Set<string>();
  for (let seed = 0; seed < 100; seed += 1) {
    // Day 0 becomes 2 March in testDays, so 28 days end on 29 March and every date stays valid.
    const days = randomDays(28, seed);
    const trades = testDays(...asResults(days));
    for (const account of [
      testRules({ ...rules, profitTarget: 2500, consistencyPct: 60 }),
      fundedRules({ ...rules, drawdown: 1500, minPayout: 300 }),
    ]) {
      const played = inOrder(accountDays(account, days));
      // A played day counts from 1 and testDays starts on 2 March, hence the one added here.
      const dayNumber = (day: number) => `2026-03-${String(day + 1).padStart(2, '0')}`;
      // The payouts that the play made go into the record too, so that both sides take the same
      // money out of the account.
      const payouts = played.payouts.map(({ day, gross }) => ({ date: dayNumber(day), amount: gross }));
      const { breachDay, passedDay } = propStatus({ ...account, payouts }, trades);
      const lastDay = dayNumber(played.days);
      // After a pass only the passing day is compared, since the trades given to propStatus run on
      // beyond it.
      if (played.outcome === 'passed') expect(passedDay).toBe(lastDay);
      else
        expect({ breachDay, passedDay }).toEqual({
          breachDay: played.outcome === 'breached' ? lastDay : null,
          passedDay: null,
        });
      ends.add(played.outcome + (payouts.length > 0 ? ' after payouts' : ''));
    }
  }
  // Without this the loop could succeed on accounts that merely stay unfinished.
  expect([...ends]).toEqual(expect.arrayContaining(['passed', 'breached', 'breached after payouts']));
});

it('plays a day in one step as it would trade by trade', () => {
  // In the last set the contract limit moves with the balance; the smallest of 2, 3 and 6 is 2, so
  // foldDay marks a day with a larger trade to be played singly.
  const changes = [
    ...ruleChanges().map(({ rules }) => rules),
    { dailyLossLimit: 400, drawdownMode: 'intraday', maxContracts: 5 },
    { contractScaling: [{ profit: 500, contracts: 6 }], maxContracts: 3, reducedContracts: 2 },
  ] satisfies Partial<PropRules>[];
  // The place in the list is the seed, so each set of rules meets three different seeds.
  for (const [seed, rules] of [...changes, ...changes, ...changes].entries()) {
    for (const account of [testRules({ ...rules, profitTarget: 9000 }), fundedRules({ ...rules, minPayout: 300 })]) {
      const days = accountDays(account, randomDays(40, seed));
      // An endlessly low point on every day forces the play trade by trade, while the trades
      // themselves stay shared.
      const tradeByTrade = { ...days, low: days.low.map(() => Number.NEGATIVE_INFINITY) };
      expect(inOrder(days)).toEqual(inOrder(tradeByTrade));
    }
  }
});

/**
 * Contracts aren't carried over: testDays gives each of these trades a quantity of 1.
 */
function asResults(days: SimDays) {
  return Array.from(days.ends, (_, day) => {
    const { from, to } = placesOfDay(days, day);
    return Array.from({ length: to - from }, (_, place) => {
      const { net, mfe, mae } = tradeAt(days, from + place);
      return { net, high: mfe, low: mae };
    });
  });
}
