/*
 * Checks the account commands against a real journal: names, balances, the way to the Deleted bin
 * and back, removal for good, and the reports that prop accounts leave behind. Most tests save
 * trades under an account name, which gives that account its row, then call the store's functions
 * and read the outcome back through the lists. An account goes from live to deleted and from there
 * is either restored or purged, and that order matters, since a purge of a live account does
 * nothing. Deletions get fixed dates where a report or an import is told apart by them.
 */
import { beforeEach, expect, it } from 'vitest';
import { isAccountCommand, isAccountNameList } from '../../../shared/accounts/accounts';
import { DEFAULT_COMMISSION_SETTINGS } from '../../../shared/accounts/commissions';
import type { PropRules } from '../../../shared/prop/propRules';
import type { Journal } from '../database';
import { listPropRemovals, listPropReports, removePropReports } from '../propReports';
import { addScreenshot } from '../screenshots';
import { setCommissionSettings, setKeepPropReports } from '../settings';
import { openTestJournal, saveTestTrade } from '../testJournal';
import { deleteTrades, listDeletedTrades, restoreTrades } from '../trades/deletedTrades';
import { listTrades } from '../trades/trades';
import {
  addAccount,
  deleteAccount,
  listAccounts,
  listDeletedAccounts,
  purgeAccounts,
  renameAccount,
  restoreAccounts,
  setAccountProp,
  setInitialBalance,
} from './accounts';

/**
 * Holds plain JSON values alone, because setAccountProp stores the rules as text and a kept report
 * has to give back equal ones.
 */
const RULES: PropRules = {
  firm: '',
  phase: 'funded',
  drawdownMode: 'eod',
  dailyLossBreaches: false,
  size: 50_000,
  drawdown: 2000,
  lockAt: null,
  profitTarget: null,
  dailyLossLimit: null,
  maxContracts: 5,
  reducedContracts: null,
  consistencyPct: null,
  contractScaling: [],
  profitSplitPct: 90,
  payoutCaps: [],
  minTradingDays: null,
  minPayout: null,
  startDate: null,
  payouts: [],
  evaluationFee: 0,
  activationFee: 0,
  fundedAccount: null,
};

let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
});

it('keeps names apart, whatever their case', () => {
  addAccount(journal, ' Apex 1 ');
  addAccount(journal, 'x'.repeat(80));
  // An account may take its own name in another case, since checkName leaves the renamed account
  // out of its search.
  renameAccount(journal, 'Apex 1', 'APEX 1');
  renameAccount(journal, 'Apex 1', 'Main');
  expect(listAccounts(journal).map(({ name, displayName }) => [name, displayName])).toEqual([
    ['Apex 1', 'Main'],
    ['x'.repeat(80), 'x'.repeat(80)],
  ]);
  // A rename changes the display name alone, so “apex 1” still collides with the stored name and
  // “main” with the display name. Spaces are trimmed before the check, which is why the message
  // shows “main” without its blank.
  for (const [name, message] of [
    ['apex 1', 'There is already an account called “apex 1”.'],
    [' main', 'There is already an account called “main”.'],
    ['y'.repeat(81), 'Keep names to 80 characters or fewer.'],
    [' ', 'Enter a name.'],
  ] as const) {
    expect(() => addAccount(journal, name)).toThrow(message);
  }
  // checkName looks at live accounts only. The name of a deleted one passes it and is caught by
  // addAccount's own query, which gives the other message.
  deleteAccount(journal, 'Apex 1');
  expect(() => addAccount(journal, 'Apex 1')).toThrow('“Apex 1” is in Settings → Deleted. Restore it from there.');
  expect(() => renameAccount(journal, 'Apex 1', 'Again')).toThrow('That account no longer exists.');
});

// Names that come with trades don't pass checkName, so an account can have an empty one or one
// beyond 80 characters. It must still be found under that exact name by each step, while the new
// display name is held to the rules.
it.each(['', 'x'.repeat(201)])('renames and removes an account that came as "%s"', (name) => {
  saveTestTrade(journal, { account: name });
  const commands = [
    { type: 'rename', name, displayName: 'Main' },
    { type: 'delete', name },
  ];
  expect(commands.every(isAccountCommand)).toBe(true);
  renameAccount(journal, name, 'Main');
  expect(listAccounts(journal)).toMatchObject([{ name, displayName: 'Main' }]);
  deleteAccount(journal, name);
  expect(isAccountNameList([name])).toBe(true);
  purgeAccounts(journal, [name]);
  expect(listDeletedAccounts(journal)).toEqual([]);
});

it('counts only live trades in the balance, after their commissions', () => {
  saveTestTrade(journal, { grossPnl: 100.1, commission: 4.2 });
  // Neither the 900 nor the trade itself may show up in the result: the deleted trade is left out
  // of the sum and of the count.
  deleteTrades(journal, [saveTestTrade(journal, { grossPnl: 900 })]);
  saveTestTrade(journal, { grossPnl: -350.5, commission: 3 });
  // Hits the losing trade alone, which then has all three commissions: 3 imported, 2 by rate, 0.1
  // typed. The typed one wins, and the winning trade falls back to its imported 4.2.
  journal.prepare('UPDATE trades SET rate_commission = 2, commission_override = 0.1 WHERE gross_pnl < 0').run();
  setInitialBalance(journal, 'Sim1', 50_000.004);
  // 50000 + (100.1 - 4.2) + (-350.5 - 0.1)
  expect(listAccounts(journal)).toMatchObject([{ name: 'Sim1', initialBalance: 50_000, trades: 2, balance: 49_745.3 }]);
});

it('takes its live trades to the bin and back, and no others', () => {
  const [first, second, binned] = [saveTestTrade(journal), saveTestTrade(journal), saveTestTrade(journal)];
  // Deleted by itself before the account, this trade isn't marked as gone with it. It is therefore
  // missing from the count of 2, stays listed in the bin, and can't be restored while its account
  // is deleted.
  deleteTrades(journal, [binned]);
  expect(deleteAccount(journal, 'Sim1')).toBe(2);
  expect(listDeletedAccounts(journal)).toMatchObject([{ name: 'Sim1', trades: 2 }]);
  expect(listDeletedTrades(journal).map((trade) => trade.id)).toEqual([binned]);
  expect(restoreTrades(journal, [binned])).toBe(0);

  // A name without a deleted account is skipped and doesn't undo the rest. The trade that was
  // binned alone stays in the bin.
  restoreAccounts(journal, ['Sim1', 'nobody']);
  expect(listTrades(journal).map((trade) => trade.id)).toEqual([second, first]);
});

it('comes back with the commissions, items and values of trades that were imported meanwhile', () => {
  const first = saveTestTrade(journal);
  // The date has to lie before the import of the later trade: restoreAccounts reads the notes of
  // trades whose imported_at is after the deletion.
  deleteAccount(journal, 'Sim1', new Date('2024-06-04T10:00:00Z'));
  setCommissionSettings(journal, { ...DEFAULT_COMMISSION_SETTINGS, defaultRate: 2.5 });
  const late = saveTestTrade(journal, { note: 'Setup=Pullback; RSI: 63.4' });

  // Restoring works out no commissions, so the 2.5 was already stored at import, while the first
  // trade predates the rate and keeps 0. The note is read only now and yields a tag without a
  // score and the value 63.4.
  restoreAccounts(journal, ['Sim1']);
  expect(listTrades(journal)).toMatchObject([
    { id: late, commission: 2.5, tags: [{ score: null }], values: [{ name: 'RSI', value: 63.4 }] },
    { id: first, commission: 0, tags: [], values: [] },
  ]);
});

it('stays out when its trades are imported again after it was removed for good', () => {
  const fields = { entryTime: '2024-06-03T10:00:00', grossPnl: 50 };
  const id = saveTestTrade(journal, fields);
  addScreenshot(journal, { parent: { tradeId: id }, fileName: 'a.png', capturedAt: '' });
  // The account is still live, so the purge skips it and names no files. After the deletion the
  // same call returns the screenshot for the caller to delete.
  expect(purgeAccounts(journal, ['Sim1'])).toEqual([]);
  deleteAccount(journal, 'Sim1');
  expect(purgeAccounts(journal, ['Sim1'])).toEqual(['a.png']);
  expect(listDeletedAccounts(journal)).toEqual([]);
  expect(() => saveTestTrade(journal, fields)).toThrow('not added');
});

it('leaves a report of a prop account until the account comes back', () => {
  saveTestTrade(journal, { account: 'A', grossPnl: 75 });
  setAccountProp(journal, 'A', RULES);
  deleteAccount(journal, 'A');
  expect(listPropReports(journal)).toMatchObject([
    { name: 'A', rules: RULES, trades: [{ symbol: 'ES', grossPnl: 75 }] },
  ]);
  restoreAccounts(journal, ['A']);
  expect(listPropReports(journal)).toEqual([]);
  // The rules survive deletion and restoring, so the setting alone decides that no report is kept
  // this time.
  setKeepPropReports(journal, false);
  deleteAccount(journal, 'A');
  expect(listPropReports(journal)).toEqual([]);
});

// Restoring removes the report by name and time of deletion together. By name alone it would also
// take the report of 4 June, whose trades were purged and can't come back.
it('keeps the report of trades that are gone when a later account of that name is restored', () => {
  saveTestTrade(journal, { account: 'A', grossPnl: 75 });
  setAccountProp(journal, 'A', RULES);
  deleteAccount(journal, 'A', new Date('2024-06-04T10:00:00Z'));
  purgeAccounts(journal, ['A']);
  saveTestTrade(journal, { account: 'A' });
  deleteAccount(journal, 'A', new Date('2024-06-05T10:00:00Z'));
  restoreAccounts(journal, ['A']);
  expect(listPropReports(journal)).toMatchObject([{ name: 'A', trades: [{ grossPnl: 75 }] }]);
});

it('keeps the reports of all accounts of one name, and removes one alone', () => {
  const removals = [
    { name: 'A', removedAt: '2024-06-04T10:00:00.000Z' },
    { name: 'B', removedAt: '2024-06-05T10:00:00.000Z' },
    { name: 'A', removedAt: '2024-06-06T10:00:00.000Z' },
  ];
  for (const { name, removedAt } of removals) {
    // The entry time differs in each round, as a purged trade isn't taken in again. The purge lets
    // the second A start as a new account; with the first still deleted, setAccountProp would
    // refuse it.
    saveTestTrade(journal, { account: name, entryTime: removedAt.slice(0, 19) });
    setAccountProp(journal, name, RULES);
    deleteAccount(journal, name, new Date(removedAt));
    purgeAccounts(journal, [name]);
  }
  expect(listPropRemovals(journal)).toEqual(removals.toReversed());
  expect(listPropReports(journal, removals.slice(0, 1))).toMatchObject(removals.slice(0, 1));
  removePropReports(journal, removals.slice(0, 1));
  // Name and time together pick the report, so the later A stays.
  expect(listPropRemovals(journal)).toEqual(removals.slice(1).toReversed());
});

it('lists an account whose stored rules can’t be read', () => {
  addAccount(journal, 'A');
  // Broken JSON must cost the account its rules and not make the whole list fail.
  journal.prepare("UPDATE accounts SET prop_json = '{'").run();
  expect(listAccounts(journal)).toMatchObject([{ name: 'A', prop: null }]);
});

// Negative balances pass, but an amount above a billion doesn't, nor does a payout without a date.
it.each([
  { command: { type: 'setInitialBalance', name: 'A', amount: -500 }, valid: true },
  { command: { type: 'setInitialBalance', name: 'A', amount: 1_000_000_001 }, valid: false },
  { command: { type: 'setProp', name: 'A', rules: { ...RULES, size: -5 } }, valid: true },
  { command: { type: 'setProp', name: 'A', rules: { ...RULES, payouts: [{ date: null, amount: 5 }] } }, valid: false },
  { command: { type: 'purge', name: 'A' }, valid: false },
])('accepts $command.type of $command.name: $valid', ({ command, valid }) => {
  expect(isAccountCommand(command)).toBe(valid);
});
