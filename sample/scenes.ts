/*
 * Lists the pictures that need more than a freshly opened page, each with the page it starts from
 * and the steps that bring it into the wanted state. The steps mostly use puppeteer locators,
 * which wait for their element before they act on it, so one can follow the other without pauses.
 * Explicit waits stand where a result has to appear first. The helpers at the end wrap scenes that
 * share their first steps, such as choosing a tab; as function declarations they can be called
 * from the list above them.
 */
import type { ElementHandle, Page } from 'puppeteer-core';
import type { PageId } from '../renderer/journal/pages';
import { FIRST_TRADES_SCENES } from './firstTradesScenes';

/** A picture besides those of the whole pages: the steps lead from its page, just opened, to what is to be seen. */
export type Scene = { name: string; page: PageId; steps(page: Page): Promise<unknown> };

export const SCENES: readonly Scene[] = [
  ...FIRST_TRADES_SCENES,
  {
    name: 'dashboard-trade',
    page: 'dashboard',
    // The last day has one trade in gold.
    async steps(page) {
      await page.locator('::-p-aria(All symbols)').click();
      // Looked for inside the popover, so that the same word elsewhere on the page isn't clicked.
      await page.locator('[popover] ::-p-text(MGC)').click();
      await page.locator('::-p-aria(All time)').click();
      await page.locator('[popover] ::-p-text(Today)').click();
    },
  },
  { name: 'trades-accounts', page: 'trades', steps: (page) => page.locator('::-p-aria(All accounts)').click() },
  { name: 'trades-selected', page: 'trades', steps: (page) => page.locator('tbody [type=checkbox]').click() },
  { name: 'trades-open', page: 'trades', steps: (page) => page.locator('tbody td:nth-child(3)').click() },
  {
    name: 'trades-columns',
    page: 'trades',
    async steps(page) {
      await page.locator('tbody td:nth-child(3)').click();
      await page.locator('::-p-aria(Show as side panel)').click();
      // Name and role together: the name alone would also match an element of another role that is
      // called the same.
      await page.locator('::-p-aria([name="Columns"][role="button"])').click();
    },
  },
  { name: 'trades-week', page: 'trades', steps: (page) => page.locator('::-p-aria(Weekly note)').click() },
  {
    name: 'trades-screenshots',
    page: 'trades',
    async steps(page) {
      // Needs a trade with exactly two pictures; addScreenshots gives a second one to about three
      // in ten of the trades it pictures.
      await page.locator('[title="2 screenshots"]').click();
      await page.locator('::-p-aria(Screenshot caption)').hover();
    },
  },
  {
    name: 'trades-screenshot',
    page: 'trades',
    async steps(page) {
      await page.locator('[title="2 screenshots"]').click();
      // Only an image directly inside a button counts, which leaves out other images on the page.
      await page.locator('button > img').click();
    },
  },
  {
    name: 'trades-card',
    page: 'trades',
    async steps(page) {
      await page.locator('::-p-aria(Data)').click();
      await page.locator('::-p-text(Daily P&L PDF…)').click();
    },
  },
  {
    name: 'calendar-session',
    page: 'calendar',
    // Its fifth traded day has a note and a screenshot.
    async steps(page) {
      // The empty places skip the first four cells that hold a button. $$ takes what is there at
      // once and doesn't wait, so with fewer than five such cells the last name is undefined and
      // pressEnter throws.
      const [, , , , fifth] = await page.$$('[role=gridcell]:has(button)');
      await pressEnter(fifth);
    },
  },
  {
    name: 'calendar-customize',
    page: 'calendar',
    async steps(page) {
      await page.locator('::-p-aria(Quick actions: add a trade or customize the calendar)').click();
      await page.locator('::-p-aria(Customize calendar)').click();
    },
  },
  {
    name: 'reports-weekly',
    page: 'reports',
    async steps(page) {
      await page.locator('::-p-aria([name="Weekly"][role="tab"])').click();
      await page.locator('::-p-aria([name="Beside"][role="radio"])').click();
    },
  },
  {
    name: 'reports-trades',
    page: 'reports',
    async steps(page) {
      await page.locator('::-p-aria([name="Older"][role="button"])').click();
      await page.locator('::-p-aria([name="Below"][role="radio"])').click();
      await page.locator('tbody td:nth-child(3)').click();
    },
  },
  propScene('prop'),
  propScene('prop-accounts', (page) => page.locator('[title="Jump to the accounts"]').click()),
  propScene('prop-account', (page) => page.locator('[title="Open Northgate Funded"]').click()),
  propScene('prop-side', (page) => showAccountsAs(page, 'Side panel')),
  propScene('prop-tiles', (page) => showAccountsAs(page, 'Tiles')),
  propScene('prop-boxes', (page) => showAccountsAs(page, 'Boxes')),
  propScene('prop-chart', (page) => page.locator('::-p-aria(Expand P&L by account)').click()),
  propScene('prop-link', async (page) => {
    // The Change button is looked for in the Boxes view, so the view has to be chosen first.
    await showAccountsAs(page, 'Boxes');
    // By keyboard: the round add button may lie over it.
    await pressEnter(await page.waitForSelector('::-p-aria([name="Change"][role="button"])'));
  }),
  { name: 'goals-add', page: 'goals', steps: (page) => page.locator('::-p-aria(Add goal)').click() },
  { name: 'goals-month', page: 'goals', steps: (page) => showGoalDays(page, 'Month') },
  { name: 'goals-quarter', page: 'goals', steps: (page) => showGoalDays(page, 'Quarter') },
  { name: 'goals-year', page: 'goals', steps: (page) => showGoalDays(page, 'Year') },
  { name: 'goals-diary', page: 'goals', steps: (page) => page.locator('::-p-aria(Delete session)').click() },
  {
    name: 'goals-found',
    page: 'goals',
    async steps(page) {
      // Switched on before the text is filled in, so that the search runs with the wider choice.
      await page.locator('::-p-aria(Include bias and checklist)').click();
      await page.locator('::-p-aria(Search the diary)').fill('retest bull');
    },
  },
  { name: 'gallery-six', page: 'gallery', steps: (page) => page.locator('[aria-label="Per row"]').fill('6') },
  {
    name: 'gallery-none',
    page: 'gallery',
    steps: (page) => page.locator('::-p-aria(Search notes)').fill('nothing like it'),
  },
  { name: 'gallery-open', page: 'gallery', steps: (page) => page.locator('::-p-aria(Open trade)').click() },
  settingsSection('tags', 'Tags & checklists'),
  settingsSection('screenshots', 'Screenshots'),
  settingsSection('backup', 'Backup', async (page) => {
    await page.locator('::-p-aria([name="Back up now"][role="button"])').click();
    // The click doesn't wait for the backup itself; the scene ends only once this text has
    // appeared in the main part.
    await page.locator('main ::-p-text(Backed up by you)').wait();
  }),
  settingsSection('deleted', 'Deleted'),
  settingsSection('import', 'Import'),
  settingsSection('study', 'Sierra Chart study'),
  settingsSection('prices', 'MFE / MAE'),
  settingsSection('auto-shots', 'Automatic screenshots', async (page) => {
    await page.locator('[aria-label="Take screenshots at"]').fill('allFills');
    // Waits for a further field after the choice above, so that the picture isn't taken before it
    // is there.
    await page.locator('[aria-label="After exit"]').wait();
  }),
  settingsSection('accounts', 'Accounts & commissions', async (page) => {
    await page.locator('::-p-aria($ Commissions)').click();
    await page.locator('::-p-aria(Fix commissions on past trades)').click();
    await page.locator('::-p-aria(Preview)').click();
    // The preview has to come out without changes: with any other result this text stays away and
    // the wait runs into its timeout.
    await page.locator('::-p-text(No trades would change)').wait();
  }),
  settingsSection('prop', 'Accounts & commissions', async (page) => {
    // The same section as in the scene before, but with the rules of one prop firm account
    // unfolded.
    await page.locator('::-p-aria(Prop firm · Northgate 50K funded)').click();
    await page.locator('::-p-aria(Show the rules)').click();
  }),
  insights('drawdown', (page) => page.locator('::-p-aria([name="Max drawdown"][role="button"])').click()),
  insights('trades', (page) => page.locator('[aria-label="Balance as traded and under the plan"]').click()),
  insights('combination', async (page) => {
    await page.locator('::-p-aria(Add combination)').click();
    await page.locator('[aria-label="Group 1"]').fill('Failed breakout');
    await page.locator('[aria-label="Group 2"]').fill('Key levels marked');
  }),
  insights('breakdown', async (page) => {
    await page.locator('[title="Show every breakdown at once"]').click();
    // The breakdowns are all opened first and scrolled to afterwards, as opening them changes what
    // there is to see.
    await page.$eval('#edge-breakdown', (part) => part.scrollIntoView());
  }),
  insights('timing', (page) => page.$eval('#edge-timing', (part) => part.scrollIntoView())),
  simulator(''),
  simulator('-prop', async (page) => {
    await page.locator('::-p-aria(Apply a prop firm’s rules)').click();
    // Waits for a result under the firm's rules before these are opened for editing.
    await page.locator('::-p-text(Evaluations bought)').wait();
    await page.locator('::-p-aria(Edit prop rules)').click();
  }),
  simulator('-rules', async (page) => {
    await page.locator('::-p-aria([name="% of balance"][role="radio"])').click();
    // Taken by its place as the last choice of the group, not by its text; a choice added at the
    // end would be clicked instead.
    await page.locator('[aria-label="Day limits in"] :last-child').click();
    await page.locator('::-p-aria(At most)').fill('3');
    await page.locator('::-p-aria(Take part off at a profit)').click();
    await page.locator('li:last-child [title="Skip these trades"]').click();
    await page.locator('::-p-aria([name="Max drawdown"][role="button"])').click();
  }),
  simulator('-goals', async (page) => {
    await page.locator('::-p-aria(Profit target value)').fill('60000');
    // One control is used four times, and each choice adds a goal. The loop has to come before the
    // values below, which belong to two of the goals it adds.
    for (const kind of ['maxDrawdown', 'passProbability', 'sharpe', 'minimizeDrawdown']) {
      await page.select('[aria-label="Add a goal"]', kind);
    }
    await page.locator('::-p-aria(Maximum drawdown limit value)').fill('4000');
    await page.locator('::-p-aria(Pass probability value)').fill('70');
    await page.locator('::-p-aria(Find the best rules)').click();
    // The search needs a while; this text shows that it has something to report, and only then is
    // the part scrolled into view.
    await page.locator('::-p-text(tried)').wait();
    await page.$eval('#sim-goals', (part) => part.scrollIntoView());
  }),
];

/**
 * Opens the Prop accounts tab of the reports and waits for the net profit, so that the further
 * steps find the tab filled. Without further steps the tab itself is the picture. The name is used
 * as given, with no prefix.
 */
function propScene(name: string, then?: Scene['steps']): Scene {
  return {
    name,
    page: 'reports',
    async steps(page) {
      await page.locator('::-p-aria([name="Prop accounts"][role="tab"])').click();
      await page.locator('::-p-text(Net profit)').wait();
      await then?.(page);
    },
  };
}

/**
 * Accepts null and undefined because a lookup may yield either, and then fails with a message of
 * its own. The key goes to the control that has the focus, so something lying over it can't catch
 * it, as it could a click.
 */
async function pressEnter(control: ElementHandle | null | undefined): Promise<void> {
  if (!control) throw new Error('What should be pressed is not there');
  await control.press('Enter');
}

/**
 * The view must be the exact name of a radio button, such as Tiles.
 */
async function showAccountsAs(page: Page, view: string): Promise<void> {
  await page.locator(`::-p-aria([name="${view}"][role="radio"])`).click();
}

/**
 * Puts edge- before the name, so drawdown becomes edge-drawdown. The steps start once Timing &
 * size is on the page; those that scroll to a part by its id need this, since $eval doesn't wait
 * and throws when nothing matches.
 */
function insights(name: string, then: Scene['steps']): Scene {
  return {
    name: `edge-${name}`,
    page: 'edge',
    async steps(page) {
      await page.locator('::-p-text(Timing & size)').wait();
      await then(page);
    },
  };
}

/**
 * The name is joined on without a hyphen, so callers bring their own: -prop gives
 * edge-simulator-prop. Waiting for Median end makes sure that a first result is shown before any
 * step changes the rules.
 */
function simulator(name: string, then?: Scene['steps']): Scene {
  return {
    name: `edge-simulator${name}`,
    page: 'edge',
    async steps(page) {
      await page.locator('::-p-aria([name="Simulator"][role="tab"])').click();
      await page.locator('::-p-text(Median end)').wait();
      await then?.(page);
    },
  };
}

/**
 * Only a button inside nav counts, so one with the same label within a section isn't pressed. The
 * label finds the section while the name serves the picture alone, which lets the scenes accounts
 * and prop open the same section.
 */
function settingsSection(name: string, label: string, then?: Scene['steps']): Scene {
  return {
    name: `settings-${name}`,
    page: 'settings',
    async steps(page) {
      await page.locator(`nav ::-p-aria([name="${label}"][role="button"])`).click();
      await then?.(page);
    },
  };
}

/**
 * Scrolls after the view is chosen, so that the days are brought into sight in the new view. $eval
 * throws if the page has no such part.
 */
async function showGoalDays(page: Page, view: string): Promise<void> {
  await page.locator(`::-p-aria([name="${view}"][role="radio"])`).click();
  await page.$eval('[data-find="goals:days"]', (days) => days.scrollIntoView());
}
