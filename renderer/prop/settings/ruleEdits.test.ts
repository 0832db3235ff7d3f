/*
 * Checks how edits of an account's rules are sent, stacked while unanswered, and dropped on
 * refusal or failure. Requests are answered by hand, so a test decides what is still under way
 * when the next edit comes. The last test covers the switch that turns prop rules on and off, as a
 * plain function from one state to the next.
 */
import { expect, it, vi } from 'vitest';
import type { Account, AccountCommand } from '../../../shared/accounts/accounts';
import { APEX } from '../../../shared/prop/firmPresets';
import type { PropRules } from '../../../shared/prop/propRules';
import { testRules } from '../../../shared/prop/testAccount';
import { ruleEdit, ruleEdits, switchRules } from './ruleEdits';

const account: Account = {
  name: 'A',
  displayName: 'A',
  initialBalance: 25_000,
  isSim: false,
  trades: 0,
  balance: 25_000,
  prop: testRules(),
};

function start() {
  const show = vi.fn();
  const onFailed = vi.fn();
  // Holds the resolver of each request in the order sent; a request stays open until its resolver
  // is called.
  const answers: ((taken: boolean) => void)[] = [];
  const sent: AccountCommand[] = [];
  const run = (command: AccountCommand) => {
    sent.push(command);
    return new Promise<boolean>((answer) => answers.push(answer));
  };
  const save = ruleEdits(show, onFailed);
  // `withSize` lets the edit set the initial balance to the size of the rules as well.
  const edit = (changes: Partial<PropRules>, withSize = false) =>
    save(
      account,
      run,
      ruleEdit((now) => ({ ...now, ...changes }), withSize),
    );
  return { show, onFailed, answers, sent, edit, save };
}

it('builds an edit on those that are still unanswered, and on the loaded account after them', async () => {
  const { show, answers, sent, edit } = start();
  edit({ drawdown: 2500 }, true);
  edit({ dailyLossBreaches: true }, true);
  // The balance goes from 25,000 to 50,000 with the first edit. The second sends no balance, as
  // the one under way is already right, but repeats the unanswered drawdown of 2500.
  expect(sent).toEqual([
    { type: 'setProp', name: 'A', rules: testRules({ drawdown: 2500 }) },
    { type: 'setInitialBalance', name: 'A', amount: 50_000 },
    { type: 'setProp', name: 'A', rules: testRules({ drawdown: 2500, dailyLossBreaches: true }) },
  ]);

  for (const answer of answers) answer(true);
  await expect.poll(() => show).toHaveBeenLastCalledWith(null);
  edit({ lockAt: 100 });
  // `account` itself never changed here, so the 2500 is gone once all is answered.
  expect(sent.at(-1)).toMatchObject({ rules: testRules({ lockAt: 100 }) });
});

it('goes by the loaded account as soon as an edit is refused, and tells of a request that failed', async () => {
  const { show, onFailed, answers, edit, save } = start();
  edit({ drawdown: 2500 });
  edit({ drawdown: 3000 });
  // The second edit was built on the refused one and is given up with it, though it has no answer
  // yet.
  answers[0]?.(false);
  await expect.poll(() => show).toHaveBeenLastCalledWith(null);
  expect(onFailed).toHaveBeenLastCalledWith(false);

  // A rejected request is reported as failed, unlike a refusal, which is answered with false.
  save(
    account,
    () => Promise.reject(new Error('Invalid account change')),
    ruleEdit((now) => now),
  );
  await expect.poll(() => onFailed).toHaveBeenLastCalledWith(true);
});

it('gives back what the switch has replaced, but no balance typed since', () => {
  const before = { rules: null, balance: 30_000 };
  const on = switchRules(null)(before);
  // 30,000 is not a size on offer, so the account starts at 50,000 and its balance is set to
  // match.
  expect(on).toMatchObject({ rules: { firm: APEX.firm, size: 50_000 }, balance: 50_000 });
  expect(switchRules(before)(on)).toEqual(before);
  expect(switchRules(on)(before)).toEqual(on);
  // 60,000 is not the balance that the switch had set, so it stays and only the rules go.
  expect(switchRules(before)({ ...on, balance: 60_000 })).toEqual({ rules: null, balance: 60_000 });
  // The first press was refused.
  expect(switchRules(before)(before)).toEqual(on);
});
