/*
 * Checks how dailyCard groups, totals and balances a day, and how initials shortens a name. The
 * two builders fill in what a case leaves open, so a test names just the fields it is about. Where
 * the balance matters, the journal passed in holds more than the day's shown trades.
 */
import { expect, it } from 'vitest';
import type { Account } from '../../../../shared/accounts/accounts';
import { testRules } from '../../../../shared/prop/testAccount';
import { testTrade } from '../../../../shared/stats/testTrade';
import { initials } from './Card';
import { dailyCard } from './dailyCard';

const DAY = '2025-03-03';

/**
 * The given fields are spread last and so replace the defaults: a real account outside any firm
 * that started at 0.
 */
function account(name: string, fields: Partial<Account> = {}): Account {
  return { name, displayName: name, initialBalance: 0, isSim: false, trades: 0, balance: 0, prop: null, ...fields };
}

function trade(account: string, grossPnl: number, day = DAY) {
  return testTrade({ account, grossPnl, entryTime: `${day}T10:00:00` });
}

it('puts the accounts of a firm in one row, named by the first, with the first logo there is', () => {
  // " North " and "north" become the same key once trimmed and lower-cased. The firm of C-3 is
  // blank, so that account gets a row of its own under its display name.
  const accounts = [
    account('B-1', { prop: testRules({ firm: ' North ' }) }),
    account('A-2', { prop: testRules({ firm: 'north' }) }),
    account('C-3', { displayName: 'Own', prop: testRules({ firm: ' ' }) }),
  ];
  // "Gone" is in no account list, so its row takes the name from the trade. The net is 100 + 50 +
  // 400 - 20 = 530.
  const trades = [trade('B-1', 100), { ...trade('A-2', 50), isSim: true }, trade('C-3', 400), trade('Gone', -20)];
  const card = dailyCard(DAY, trades, trades, accounts, { 'B-1': 'logo' });
  expect(card).toMatchObject({ net: 530, trades: 4, accounts: 4 });
  // Rows run from the highest net down. Within a firm the accounts are taken in name order, so A-2
  // names the row although B-1 traded first; the logo is B-1's because A-2 has none.
  expect(card.groups).toEqual([
    { name: 'Own', net: 400, accounts: 1, simulated: 0, logo: undefined },
    { name: 'north', net: 150, accounts: 2, simulated: 1, logo: 'logo' },
    { name: 'Gone', net: -20, accounts: 1, simulated: 0, logo: undefined },
  ]);
});

it('gives no logo to an account that only shares its name with what every object has', () => {
  // A plain lookup of "constructor" in an empty object finds the function inherited from Object,
  // which would pass for a logo.
  const trades = [trade('constructor', 10)];
  expect(dailyCard(DAY, trades, trades, [], {}).groups[0]?.logo).toBeUndefined();
});

it('counts every trade up to the day in the balance, of the accounts that traded', () => {
  const shown = trade('Live', 100);
  // The 30 isn't among the shown trades but counts, being of the same day; the 900 falls a day
  // later and doesn't. Idle had no trade, so its 5000 stays out too.
  const journal = [shown, trade('Live', 30), trade('Live', -50, '2025-02-03'), trade('Live', 900, '2025-03-04')];
  const accounts = [account('Live', { initialBalance: 1000 }), account('Idle', { initialBalance: 5000 })];
  expect(dailyCard(DAY, [shown], journal, accounts, {}).balance).toBe(1080); // 1000 + 100 + 30 - 50
});

it('tells the balance of a prop account as its own page does', () => {
  const prop = testRules({
    size: 50_000,
    startDate: '2025-03-01',
    payouts: [
      { date: DAY, amount: 500 },
      { date: '2025-03-04', amount: 200 },
    ],
  });
  const today = trade('Eval', 900);
  // The loss of 4000 lies before the account's start date and must not count, nor must the payout
  // of 4 March, which comes after the card's day.
  const journal = [today, trade('Eval', -4000, '2025-02-03')];
  expect(dailyCard(DAY, [today], journal, [account('Eval', { prop })], {}).balance).toBe(50_400); // 50,000 + 900 - 500
});

it.each([
  { name: 'north ridge capital', letters: 'NR' },
  { name: ' Live-2041 ', letters: 'L' },
])('shortens "$name" to $letters', ({ name, letters }) => expect(initials(name)).toBe(letters));
