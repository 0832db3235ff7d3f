/*
 * Runs the dashboard in the real app over 300 trades: figures and the trades behind them, filters,
 * window sizes, notes, the simulation, contrast themes and the arrangement of boxes. The tests
 * share one journey and its stored settings, so most of them end by clearing the filter or
 * restoring the window size. Some watch the page while it changes: they start a promise inside it,
 * act from outside, and await it afterwards.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { emptyFilter } from '../renderer/journal/filter/pageFilter';
import { ask, type Journey, press, see, startJourney } from './journey';

const LIMIT = '[aria-label="Ruin limit in dollars"]';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney({ trades: 300 });
  await press(journey.page, 'Dashboard');
});
afterAll(() => journey.end());

it('opens the trades that a figure was made from, and they come to the figure', async () => {
  const { page } = journey;
  for (const name of ['Best day', 'Worst day', 'Winning streak', 'Losing streak', 'Max drawdown']) {
    const figure = await page.locator(`main button::-p-text(${name})`).waitHandle();
    // The text search finds the innermost part that holds the name, so the amount is read from the
    // button around it.
    const text = await figure.evaluate((part) => part.closest('button')?.textContent ?? '');
    // The first amount with cents, sign included, such as -$1,234.50.
    const [amount] = /-?\$[\d,]+\.\d\d/.exec(text) ?? [];
    await figure.click();
    const dialog = await page.waitForSelector('[role=dialog]');
    // The name goes along as the message, since the loop would otherwise not tell which figure
    // failed.
    expect(await dialog?.evaluate(({ textContent }) => textContent), name).toContain(amount);
    await page.keyboard.press('Escape');
    await page.waitForSelector('[role=dialog]', { hidden: true });
  }
});

it('never shows the balance without what the accounts began with', async () => {
  const { page } = journey;
  // The amount is set while the dashboard is open; the page is then left and entered again to see
  // what it shows first.
  await ask(page, 'editAccount', { type: 'setInitialBalance', name: 'Live-2041', amount: 50_000 });
  await press(page, 'Trades');
  await page.waitForSelector('tr[data-trade-id]');
  // Not awaited here: the observer has to be watching before the dashboard is pressed, or the
  // first thing shown would be missed.
  const shownFirst = page.evaluate(
    () =>
      new Promise((resolve) => {
        const look = () => {
          const [shown] = /Cumulative P&L|Base \$[\d,.]+/.exec(document.querySelector('main')?.textContent ?? '') ?? [];
          // A promise keeps its first value, so later changes of the page no longer count.
          if (shown) resolve(shown);
        };
        new MutationObserver(look).observe(document.body, { subtree: true, childList: true });
      }),
  );
  await press(page, 'Dashboard');
  // Had the chart appeared under its other title first, the balance would have been shown without
  // its base.
  expect(await shownFirst).toBe('Base $50,000.00');
});

it('changes all boxes at once, and says so while they still show what was chosen before', async () => {
  const { page } = journey;
  // Checks the page once a frame while the filter and the unit are pressed below, and collects
  // what was wrong in any of those frames. It is awaited after the last press.
  const faults = page.evaluate(async () => {
    const text = (selector: string) => document.querySelector(selector)?.textContent;
    const unitOf = (box: string) => (text(`[data-grid-id=${box}] h2`)?.endsWith(' R') ? 'R' : '$');
    // A set, because the same fault may stand for many frames.
    const faults = new Set<string>();
    let isDone = false;
    while (!isDone) {
      await new Promise(requestAnimationFrame);
      // What the toolbar says: the unit and the number of trades, such as "R 140". Without a
      // filter there is no number in it, and the 300 of the journey stand in.
      const chosen = `${text('[role=toolbar] [role=radio][aria-checked=true]')} ${text('[role=toolbar] p b') ?? '300'}`;
      const [unit, other] = [unitOf('netPnl'), unitOf('daily')];
      // The boxes are up to date when their unit and their count of trades read the same as the
      // toolbar.
      const isCurrent = chosen === `${unit} ${text('[data-grid-id=tradeVolume] .headline')}`;
      // Old figures are allowed as long as the page is marked as busy and outdated.
      const isTold = document.querySelector('main [aria-busy=true].outdated') !== null;
      if (unit !== other) faults.add('two units at once');
      if (!isCurrent && !isTold) faults.add(`untold: not ${chosen}`);
      // Ends once the last press, R, has arrived, a filter has lowered the count and the boxes
      // have followed. If that never happens, the test runs into its time limit.
      isDone = chosen.startsWith('R') && !chosen.endsWith('300') && isCurrent;
    }
    return [...faults];
  });
  await press(page, 'Long & short');
  await press(page, 'Long only');
  await press(page, 'R');
  expect(await faults).toEqual([]);
  // The unit and the filter go back to what the later tests expect.
  await press(page, '$');
  await press(page, 'Clear');
});

it('holds all its figures without scrolling them, in a small and in a large window', async () => {
  const { page } = journey;
  for (const [width, height, font] of [
    [1024, 640, 'modern'],
    [1090, 700, 'classic'],
    [1280, 720, 'classic'],
    [2560, 1440, 'classic'],
  ] as const) {
    await page.setViewport({ width, height });
    // Sets the typeface straight on the root element, without a way through the settings.
    await page.evaluate((typeface) => {
      document.documentElement.dataset.font = typeface;
    }, font);
    // Lists what is cut or would scroll, by box and class. Lists and paragraphs are checked in any
    // case, other elements when they don't let their content overflow visibly. One pixel is
    // allowed for rounded sizes.
    const scrolled = () =>
      page.$$eval('[data-box-body] *', (elements) =>
        elements
          .filter((one) => one.matches('dl, p') || getComputedStyle(one).overflow !== 'visible')
          .filter((one) => !one.matches('.sr-only, .fitting'))
          .filter((one) => one.scrollHeight > one.clientHeight + 1 || one.scrollWidth > one.clientWidth + 1)
          .map((one) => `${one.closest('[data-grid-id]')?.getAttribute('data-grid-id')}: ${one.className}`),
      );
    await expect.poll(scrolled).toEqual([]);
  }
  await page.setViewport({ width: 1600, height: 1000 });
});

it('shows a day with one trade as a bar, and colours nothing that is missing', async () => {
  const { page } = journey;
  const day = '2016-01-05';
  const filter = { ...emptyFilter(day), date: { preset: 'day', anchor: day, from: day, to: day } };
  // The page reads its filter from storage when it loads, so it is written there first and then
  // the page is reloaded.
  await page.evaluate((stored) => localStorage.setItem('ui.filter', stored), JSON.stringify(filter));
  await page.reload();
  await see(page, '1 of 300');
  const bar = await page.waitForSelector('[aria-label^="Trades per day"] button');
  const { width = 0, height = 0 } = (await bar?.boundingBox()) ?? {};
  // A single trade could also come out as a flat or a wide block; a bar is more than twice as high
  // as it is wide.
  expect(height).toBeGreaterThan(2 * width);
  await see(page, 'exit efficiency');
  const coloured = await page.$$eval('main :is(.gain, .fall)', (found) => found.map(({ textContent }) => textContent));
  // Without this the next check would also pass on a page that colours nothing at all.
  expect(coloured).not.toEqual([]);
  // A dash stands for a missing figure, which is neither gain nor loss.
  expect(coloured.filter((text) => text?.startsWith('—'))).toEqual([]);
  await press(page, 'Clear');
});

it('names its last box beside the scroll bar, clear of the round button', async () => {
  const { page } = journey;
  await page.setViewport({ width: 1280, height: 720 });
  // The label and the round button can only meet at the very end of the page.
  await page.$eval('main', (area) => area.scrollTo(0, area.scrollHeight));
  const label = await page.locator('main > span::-p-text(Notes)').waitHandle();
  const button = await page.locator('[aria-label^="Quick actions"]').waitHandle();
  const bottom = await label.evaluate((part) => part.getBoundingClientRect().bottom);
  expect(bottom).toBeLessThan(await button.evaluate((part) => part.getBoundingClientRect().top));
  await page.setViewport({ width: 1600, height: 1000 });
});

it('shares its notes and the sessions between the small box and the enlarged one', async () => {
  const { page } = journey;
  // Both boxes have a field of this name, so each use puts its place in front. Enabled is part of
  // it, so that the wait for the enlarged one lasts until it can be typed into.
  const notes = 'textarea[aria-label="Dashboard notes"]:enabled';
  await press(page, 'Expand Notes');
  await (await page.waitForSelector(`[role=dialog] ${notes}`))?.type('Wait for the open');
  await press(page, 'Close');
  // Just a full stop is typed here: the saved sentence is complete only if the small box already
  // holds the words from the enlarged one.
  await page.type(`main ${notes}`, '.');
  await page.$eval(`main ${notes}`, (field) => field.blur());
  // The answer is encoded, so the text comes with its quotation marks.
  await expect.poll(() => ask(page, 'getDashboardNotes')).toBe('"Wait for the open."');

  await page.evaluate(() => {
    const { fetch } = window;
    // Lets the next saving of the notes fail, once. Other requests pass through, and the real
    // function is back before the error is thrown, so that the second try gets to the host.
    window.fetch = async (...request) => {
      if (request[0] !== '/bridge/dashboard-notes:set') return fetch(...request);
      window.fetch = fetch;
      throw new Error('Not now');
    };
  });
  await page.type(`main ${notes}`, ' No size.');
  // The message comes without the field being left, so typing alone has set off a saving.
  await see(page, "Couldn't save your notes. Click outside the box to try again.");
  // Leaving the field is the second try, and it must send the text that failed before.
  await page.$eval(`main ${notes}`, (field) => field.blur());
  await expect.poll(() => ask(page, 'getDashboardNotes')).toBe('"Wait for the open. No size."');

  await press(page, 'Expand Time ranges');
  // The round button lies under it.
  expect(await page.$eval('[aria-label^="Quick actions"]', (button) => button.closest('[inert]'))).not.toBeNull();
  await page.locator('[role=dialog] tbody tr:nth-child(2)').click({ button: 'right' });
  await page.select('[aria-label="Start hour"]', '4');
  await page.select('[aria-label="Start minutes"]', '0');
  await press(page, 'Save');
  await press(page, 'Close');
  // The enlarged box is closed, so the new start is read from the small one.
  await see(page, '04:00–');
});

it('opens exactly the trades behind a cell, above the enlarged chart', async () => {
  const { page } = journey;
  await press(page, 'Expand Hour × weekday ($)');
  const cell = await page.locator('[role=dialog] td button').waitHandle();
  // Takes the count and the total out of the cell's title, as in "…: 3 trades, $120.00 total". The
  // empty first place skips the whole match.
  const [, trades, total] = /: (\d+ trades?), (\S+) total/.exec(await cell.evaluate(({ title }) => title)) ?? [];
  await cell.click();
  const opened = await page
    .locator('[aria-label^="Hour × weekday ($) "] header')
    .map((head) => head.textContent)
    .wait();
  expect(opened).toContain(trades);
  expect(opened).toContain(total);
  // The first Escape closes the list of trades, the second the enlarged chart beneath it.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
});

it('simulates beside the page, and takes a limit below 1 while it is typed', async () => {
  const { page } = journey;
  await see(page, 'Median end');
  const field = await page.locator(LIMIT).waitHandle();
  // Three clicks select the whole number, so that typing replaces it.
  await field.click({ count: 3 });
  // On the way to 0.5 the field holds "0" and "0.", which must not be corrected under the trader's
  // hands.
  await field.type('0.5');
  await see(page, '100.0%');
  await journey.restart();
  // Taken from the journey again, as the page from before the restart is not to be relied on.
  const kept = await journey.page.locator(LIMIT).waitHandle();
  expect(await kept.evaluate((input) => ('value' in input ? input.value : ''))).toBe('0.5');
});

it('draws its charts in the colours of a contrast theme, and of the next one', async () => {
  const { page } = journey;
  const session = await page.createCDPSession();
  // Emulates a contrast theme of the system, dark or light, through the browser's own protocol.
  const contrastTheme = (scheme: string) =>
    session.send('Emulation.setEmulatedMedia', {
      features: [
        { name: 'forced-colors', value: 'active' },
        { name: 'prefers-color-scheme', value: scheme },
      ],
    });
  await contrastTheme('dark');
  // The page follows the system's contrast only by this setting, which it finds when it is
  // reloaded.
  await page.evaluate(() => localStorage.setItem('ui.followSystemContrast', 'true'));
  await page.reload();
  const hasWhite = (canvas: Element) => {
    if (!(canvas instanceof HTMLCanvasElement)) throw new Error('The chart has no canvas');
    const picture = canvas.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height);
    // Reads each pixel's four bytes as one number. White at full opacity is 0xffffffff, whichever
    // end the bytes are read from.
    return new Uint32Array(picture?.data.buffer ?? []).includes(0xffffffff);
  };
  await page.locator('[data-grid-id=drawdown]').hover();
  const chart = await page.locator('[data-grid-id=drawdown] canvas').waitHandle();
  // In the dark theme something in the chart is drawn in pure white.
  await expect.poll(() => chart.evaluate(hasWhite)).toBe(true);
  await contrastTheme('light');
  // The theme changes without a reload. A canvas keeps its pixels until it is drawn again, so the
  // white goes only if the chart notices the change.
  await expect.poll(() => chart.evaluate(hasWhite)).toBe(false);
  await session.detach();
});

it('leads back to its boxes when all of them are hidden', async () => {
  const { page } = journey;
  // Hides the boxes in the stored layout instead of pressing each one away; the reload below makes
  // the page take it over.
  await page.evaluate(() => {
    const layout = JSON.parse(localStorage.getItem('ui.dashboardLayout') ?? '');
    for (const box of layout.grid) box.hidden = true;
    localStorage.setItem('ui.dashboardLayout', JSON.stringify(layout));
  });
  await page.reload();
  await press(page, 'Customize the Dashboard');
  await press(page, 'Show Daily P&L');

  // Dragged by the second press of a double click, it is let go with that.
  const edge = await page.locator('[data-grid-id=daily] [data-handle=s]').waitHandle();
  const { x, y } = await edge.clickablePoint();
  const height = () => page.$eval('[data-grid-id=daily]', (box) => box.getBoundingClientRect().height);
  // A full click, then a press that counts as the second: together the double click whose second
  // half is dragged.
  await page.mouse.click(x, y);
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.move(5, y - 100, { steps: 5 });
  await page.mouse.up({ clickCount: 2 });
  const reached = await height();
  // The button is up, so this movement must leave the height alone.
  await page.mouse.move(5, y - 200, { steps: 5 });
  expect(await height()).toBe(reached);
  await press(page, 'Done');
  // The press fails if the box, just brought back and resized, cannot be used like any other.
  await press(page, 'Expand Daily P&L');
});

it('goes on from the trade that was shown last, though the row that opened it is far away', async () => {
  const { page } = journey;
  await press(page, 'Trades');
  await page.locator('tr[data-trade-id] td:nth-child(3)').click();
  await page.waitForSelector('[role=dialog]');
  // Starting at the first trade, 60 steps lead to the 61st.
  for (let step = 0; step < 60; step++) await page.keyboard.press('ArrowRight');
  await see(page, '61 of 300');
  await page.keyboard.press('Escape');
  // The table has to bring a trade's row back and give it the keyboard, though the list was never
  // scrolled by hand.
  await page.locator('tr[data-trade-id]:focus').wait();
});
