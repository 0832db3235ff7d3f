/*
 * Follows three accounts through the life of a prop firm account and checks the sums that the
 * reports show. Trades and rules are written directly through the page's bridge, after which the
 * page is reloaded, while linking, removing and navigating go through the visible controls. All
 * tests share one journey and build on each other: the link made in the first and the removal in
 * the second decide the figures that later ones expect.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { customRules } from '../shared/prop/firmPresets';
import type { PropRules } from '../shared/prop/propRules';
import { ask, type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney();
  // 1,400 and 1,600 add up to 3,000, exactly the profit target set below.
  await trade('Eval', '02', 1400);
  await trade('Eval', '03', 1600);
  // A loss of 2,100 goes beyond the drawdown of 2,000, so this account counts as blown.
  await trade('Lost', '02', -2100);
  // Live gets no rules here. It receives them when it is linked to Eval.
  await trade('Live', '10', 2500);
  const evaluation = { ...customRules(50_000), firm: 'My firm', drawdown: 2000, profitTarget: 3000, maxContracts: 5 };
  await setRules('Eval', { ...evaluation, evaluationFee: 150 });
  await setRules('Lost', { ...evaluation, evaluationFee: 100 });
  await press(journey.page, 'Reports');
  await openPropAccounts();
});
afterAll(() => journey.end());

/**
 * Adds a one-contract long trade that lasts five minutes. The wanted result is turned into an exit
 * price at 50 dollars a point: 1,400 / 50 = 28, so the exit is at 5028. The day needs two digits,
 * as it goes straight into the date text.
 */
async function trade(account: string, day: string, result: number): Promise<void> {
  const [entryTime, time] = [`2026-03-${day}T10:00:00`, `2026-03-${day}T10:05:00`];
  const exits = [{ time, price: 5000 + result / 50, quantity: 1 }];
  const rest = { direction: 'long', entryPrice: 5000, grossPnl: null, maxOpenProfit: null, maxOpenLoss: null } as const;
  await ask(journey.page, 'addTrade', { ...rest, account, symbol: 'ES', entryTime, exits }, null);
}

async function setRules(name: string, rules: PropRules): Promise<void> {
  await ask(journey.page, 'editAccount', { type: 'setProp', name, rules });
}

/** Anew, so that it knows what was changed behind its back. */
async function openPropAccounts(): Promise<void> {
  await journey.page.reload();
  await press(journey.page, '[name="Prop accounts"][role="tab"]');
  await see(journey.page, 'Net profit');
}

/**
 * Labels and values run together in textContent, which is why the expected texts have no spaces
 * between them.
 */
async function textOf(name: string): Promise<string> {
  const element = await journey.page.waitForSelector(`[aria-label="${name}"]`);
  return (await element?.evaluate((found) => found.textContent)) ?? '';
}

const openAccount = (name: string) =>
  journey.page.locator(`[aria-label="Prop accounts"] li ::-p-text(${name})`).click();

it('links a passed evaluation to the funded account it became, and tells one story from then on', async () => {
  const { page } = journey;
  // The fees of 150 and 100 make costs of 250 with no payout against them, and one of two
  // evaluations passed.
  expect(await textOf('Summary')).toContain('-$250.00Pass rate50.0%Payouts$0.00Costs$250.00');
  await openAccount('Eval');
  await see(page, 'Passed — link the funded account it became.');
  await press(page, 'Move to funded');
  await page.locator('[role=radiogroup] ::-p-text(Live)').click();
  await press(page, 'Link');
  // Only Eval's own fee counts here, not the 100 of Lost.
  expect(await textOf('From evaluation to funded')).toContain('Cost$150.00Payouts$0.00Net profit-$150.00');
  // 2,500 above the size that it got with its rules.
  expect(await ask(page, 'getCommissionSetup')).toContain('"balance":52500');
  await press(page, 'Next account');
  await press(page, 'Next account');
  expect(await textOf('From evaluation to funded')).toContain('Evaluation EvalFunded Live');
  await page.keyboard.press('Escape');

  const funded = { ...customRules(50_000), firm: 'My firm', phase: 'funded', drawdown: 2000 } as const;
  // This replaces the rules that Live got from the link, and adds a fee and a payout to the story.
  await setRules('Live', { ...funded, activationFee: 50, payouts: [{ date: '2026-03-12', amount: 900 }] });
  await openPropAccounts();
  // Costs are now 150 + 100 + 50 = 300, and 900 - 300 leaves 600. The linked pair alone has costs
  // of 200, which leaves 700.
  expect(await textOf('Summary')).toContain('+$600.00Pass rate50.0%Payouts$900.00Costs$300.00');
  await openAccount('Live');
  // From the evaluation's first trade on 2 March.
  expect(await textOf('From evaluation to funded')).toContain(
    'Cost$200.00Payouts$900.00Net profit$700.00To first payout10 days',
  );
  await page.keyboard.press('Escape');
});

it('counts a deleted account until its report is removed too', async () => {
  const { page } = journey;
  await ask(page, 'editAccount', { type: 'delete', name: 'Lost' });
  await openPropAccounts();
  // The 100 of Lost is still part of the 300, although the account is gone.
  expect(await textOf('Summary')).toContain('Costs$300.001 passed · 1 blown');
  await openAccount('Lost');
  await press(page, 'Remove report');
  await press(page, 'Remove for good');
  await page.locator('::-p-text(1 passed · 0 blown)').wait();
  // Without Lost, costs fall to 200, the net rises to 700, and the one evaluation left has passed.
  expect(await textOf('Summary')).toContain('+$700.00Pass rate100.0%Payouts$900.00Costs$200.00');
  expect(await page.$('[role=dialog]')).toBeNull();
});

it("draws the calendar's month at once with how its prop accounts kept their limits", async () => {
  const { page } = journey;
  // Clicking and reading happen inside the page in one call, so the text is taken in the first
  // frame that has figures. Waiting from the test's side could miss a first drawing that was still
  // incomplete.
  const first = await page.evaluate(async () => {
    const figures = () => document.querySelector('[data-grid-id=figures] dl')?.parentElement?.textContent;
    [...document.querySelectorAll<HTMLElement>('nav button')]
      .find((entry) => entry.textContent === 'Calendar')
      ?.click();
    while (!figures()) await new Promise(requestAnimationFrame);
    return figures();
  });
  // The three trades are two of Eval and one of Live.
  expect(first).toContain('Contracts within the limit on 3 of 3 trades in 2 prop accounts.');
  // The next test expects to start on the reports.
  await press(page, 'Reports');
});

it('takes the keyboard along to the accounts further down', async () => {
  const { page } = journey;
  const jump = await page.waitForSelector('::-p-aria([name="Accounts"][role="button"])');
  await jump?.press('Enter');
  await page.locator('#prop-accounts:focus').wait();

  await press(page, 'Side panel');
  await press(page, 'Expand P&L by account');
  await page.locator('[role=dialog] li ::-p-text(Live)').click();
  // Choosing an account in the dialog has to close it and hand the focus on, not just show the
  // report.
  await page.locator('#prop-accounts:focus').wait();
  await page.locator('[aria-label="Live report"]').wait();
  expect(await page.$('[role=dialog]')).toBeNull();
});

it('says above the fees of a linked account which ones the other account holds', async () => {
  const { page } = journey;
  await press(page, 'Settings');
  await press(page, 'Accounts & commissions');
  // The label comes from Live's rules: the firm, the size of 50,000 and the funded phase.
  await press(page, 'Prop firm · My 50K funded');
  await see(page, 'Entered on Eval already: evaluation fee $150.00.');
});
