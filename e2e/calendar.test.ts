/*
 * Runs the calendar page in the real app over 300 trades: its pop-ups, the checklist filter, the
 * weekends, the layout at several window sizes, and the arrangement that outlasts a restart. The
 * tests share one journey, so each closes what it opened and puts back the filter or the window
 * size it changed. The last one rearranges the boxes for good and therefore has to stay last.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { ask, type Journey, press, startJourney } from './journey';

/**
 * A day with a button in it, which is a day that has trades under the current filter.
 */
const DAY = '[role=gridcell]:has(button)';
const FIGURES = '[data-grid-id=figures]';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney({ trades: 300 });
  await press(journey.page, 'Calendar');
});
afterAll(() => journey.end());

/** The name of the pop-up that a press opens; it is closed again. */
async function opens(selector: string): Promise<string> {
  const { page } = journey;
  await page.locator(selector).click();
  const name = await page
    .locator('[role=dialog]')
    .map((dialog) => dialog.getAttribute('aria-label') ?? '')
    .wait();
  await page.keyboard.press('Escape');
  // Waits until the pop-up is really gone, or the next press could land on it and its name be read
  // again.
  await page.waitForSelector('[role=dialog]', { hidden: true });
  return name;
}

it('opens the trades, the session and the week behind what is pressed', async () => {
  expect(await opens(`${DAY} button`)).toMatch(/^Trades on /);
  // A click goes to the middle of an element: in the cell that opens the session, on the button
  // inside it the trades.
  expect(await opens(DAY)).toMatch(/^Session/);
  expect(await opens('[title="Open this week\'s notes"]')).toMatch(/^Week/);
});

it('presses nothing in a session with the second click of a double click on its day', async () => {
  const { page } = journey;
  const chip = '[role=dialog] [aria-pressed]';
  await page.locator(DAY).click();
  // The session is opened once just to measure where its first chip lies, and closed again.
  const box = await (await page.waitForSelector(chip))?.boundingBox();
  await page.keyboard.press('Escape');
  await page.waitForSelector('[role=dialog]', { hidden: true });

  // A day lies where its session's first chip will be.
  const [x, y] = [(box?.x ?? 0) + 10, (box?.y ?? 0) + 10];
  await page.mouse.click(x, y);
  // The second click must not come before the chip is there, or it would hit nothing and prove
  // nothing.
  await page.waitForSelector(chip);
  // One click that reports itself as the second of a double click, not two clicks.
  await page.mouse.click(x, y, { clickCount: 2 });
  // A chip that took the click would have left a note on the day; the answer is encoded text,
  // hence the quoted brackets.
  expect(await ask(page, 'listNotedDays')).toBe('[]');
  await page.keyboard.press('Escape');
});

it('keeps a trade open that its own change takes out of the filter, and forgets a day whose last trade is gone', async () => {
  const { page } = journey;
  const pullback = '[aria-label="Trade details"] ::-p-text(Pullback)';
  const openFirstTrade = async () => {
    await page.locator(`${DAY} button`).click();
    await page.locator('[role=dialog] tbody td:nth-child(3)').click();
  };
  const closeAll = async () => {
    // Pop-ups lie above each other, the trade above its day, and one Escape need not close them
    // all.
    while (await page.$('[role=dialog]')) await page.keyboard.press('Escape');
  };
  await openFirstTrade();
  await page.locator(pullback).click();
  await page.waitForSelector('[aria-label="Trade details"] ::-p-text(1/7)');
  await closeAll();
  await press(page, 'All checklist items');
  await page.locator('[role=menuitemcheckbox] ::-p-text(Pullback)').click();
  await page.keyboard.press('Escape');
  // Just the day of the trade ticked above is left, so the next opening finds that same trade.
  await page.waitForFunction((day) => document.querySelectorAll(day).length === 1, {}, DAY);

  await openFirstTrade();
  await page.locator(pullback).click();
  // Without its tick the trade no longer meets the filter, yet its details must stay and show the
  // new count.
  await page.waitForSelector('[aria-label="Trade details"] ::-p-text(0/7)');
  // One Escape has to be enough: the day's list beneath has no trade left to show.
  await page.keyboard.press('Escape');
  await page.waitForSelector('[role=dialog]', { hidden: true });
  await page.locator('[aria-label="Filters"] ::-p-text(Clear)').click();
  await page.waitForSelector(DAY);
  // The day has its trades again, but its list must not open by itself.
  expect(await page.$('[role=dialog]')).toBeNull();
});

it('shows the weekends and hides them again when their word is pressed', async () => {
  const { page } = journey;
  await page.locator('::-p-text(Weekends)').click();
  await page.waitForSelector('[aria-label="Show weekends"]:checked');
  await page.locator('::-p-text(Weekends)').click();
  await page.waitForSelector('[aria-label="Show weekends"]:not(:checked)');
});

it('shows all that its boxes hold in the smallest and in a large window', async () => {
  const { page } = journey;
  for (const [width, height] of [
    [1024, 640],
    [2560, 1440],
  ] as const) {
    await page.setViewport({ width, height });
    // Names the boxes and days whose content is larger than they are, so that a failure tells
    // which.
    const cut = () =>
      page.$$eval('[data-box-body] > *, [role=gridcell]', (holders) =>
        holders
          .filter((one) => one.scrollHeight > one.clientHeight || one.scrollWidth > one.clientWidth)
          .map((one) => one.getAttribute('aria-label') ?? one.textContent),
      );
    // Asked repeatedly, since the page needs a moment to lay itself out after the window changes.
    await expect.poll(cut).toEqual([]);
  }
  await page.setViewport({ width: 1600, height: 1000 });
});

it('tells the first and the last day of the heatmap within the window', async () => {
  const { page } = journey;
  const tipAt = async (day: string) => {
    await page.hover(`[aria-label^="Days of the year"] > ${day}`);
    return page.$eval('[popover]', (tip) => {
      const { left, right } = tip.getBoundingClientRect();
      // The distances of the tip from the left and the right edge of the window.
      return [Math.round(left), Math.round(innerWidth - right)];
    });
  };
  // A Friday and a Monday: the other days of their weeks may belong to the months before and after.
  await expect.poll(() => tipAt(':nth-child(2) > div > :nth-child(5)')).toEqual([8, expect.any(Number)]);
  // The tip of the first day keeps 8 pixels from the left edge, that of the last day 8 from the
  // right. The distance on the other side follows from the tip's width and is left open.
  await expect.poll(() => tipAt(':last-child > div > :nth-last-child(5)')).toEqual([expect.any(Number), 8]);
});

it('comes back as the trader has arranged it', async () => {
  await press(journey.page, 'Quick actions: add a trade or customize the calendar');
  await press(journey.page, 'Customize calendar');
  const width = () => journey.page.$eval(FIGURES, (box) => box.clientWidth);
  const before = await width();
  await journey.page.focus('[aria-label="Move Month figures"]');
  // With Shift held the arrow key resizes the box, which the changed width below confirms.
  await journey.page.keyboard.down('Shift');
  await journey.page.keyboard.press('ArrowLeft');
  await journey.page.keyboard.up('Shift');
  await press(journey.page, 'Hide Win rate');
  await press(journey.page, 'Hide Yearly performance');
  await press(journey.page, 'Done');
  await expect.poll(width).not.toBe(before);
  const arranged = await width();

  await journey.restart();
  // The page is read from the journey at each call, so this measures the one that stands after the
  // restart.
  await expect.poll(width).toBe(arranged);
  expect(await journey.page.$$eval('[data-grid-id]', (boxes) => boxes.length)).toBe(3);
  expect(await journey.page.$eval(FIGURES, (box) => box.textContent)).not.toContain('Win rate');
});
