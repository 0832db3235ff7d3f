/*
 * Works through the table of sixty trades as a trader does, with ticks, filters, sorting, menus,
 * the open trade, column heads, the bin and scrolling, and ends with the chart of R. All tests
 * share one window and run in order, so what one leaves behind is there for the next: the note
 * added in bulk by the first is what a later quick filter looks for. Rows are followed by their
 * trade's id, since their places change with order and filter.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { DEFAULT_RISK_SETTINGS } from '../shared/trades/risk';
import { ask, type Journey, press, see, startJourney, tell } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney({ trades: 60 });
  await press(journey.page, 'Trades');
  await see(journey.page, '60 trades');
});
afterAll(() => journey.end());

/** Ticks the rows from one to another, as a trader does it: the second with Shift held. */
async function tick(from: number, to: number): Promise<void> {
  const { page } = journey;
  // Only boxes in the table's body are taken, so index 0 is the first row and not the box in the
  // head. Both ends count: 0 to 49 ticks fifty rows. A missing box is passed over without an
  // error, which is why the callers check the number selected or changed.
  const boxes = await page.$$('tbody input[type=checkbox]');
  await boxes[from]?.click();
  await page.keyboard.down('Shift');
  await boxes[to]?.click();
  await page.keyboard.up('Shift');
}

/**
 * Gives the ids in the order in which the rows stand in the table. Tests read them before they
 * act, to find the same trades after the rows have moved.
 */
function rowIds(): Promise<number[]> {
  return journey.page.$$eval('tr[data-trade-id]', (rows) => rows.map((row) => Number(row.dataset.tradeId)));
}

it('tags and annotates fifty trades at once, and keeps a note that is refused', async () => {
  const { page } = journey;
  await tick(0, 49);
  await see(page, '50 selected');
  await press(page, 'Checklist');
  await press(page, 'Add Pullback');
  await see(page, 'Added “Pullback” to 50 trades.');
  await page.keyboard.press('Escape');
  // Ticked trades stay listed when what was done to them takes them out of the filter, and the answer with them.
  await page.locator('::-p-aria(Filter trades)').fill('pullback');
  await see(page, '50 of 50');
  await press(page, 'Checklist');
  await press(page, 'Remove Pullback');
  await see(page, 'Removed “Pullback” from 50 trades.');
  await page.keyboard.press('Escape');
  await page.locator('search ::-p-text(Clear)').click();
  // Fifty ticks have outlived both the filter and its removal.
  await see(page, '50 of 60');

  // The second click of a double click leaves the keyboard to what the first one has opened.
  await page.locator('::-p-aria(Add note)').click({ count: 2 });
  await page.locator('::-p-aria(Note to add)').wait();
  // The whole text goes in at once, without 20,001 key presses, and is long enough to be refused.
  await page.keyboard.sendCharacter('x'.repeat(20_001));
  await press(page, 'Add to 50 trades');
  await page.locator('[aria-label="Selected trades"] [role=status].error').wait();
  // What was refused is there again.
  await press(page, 'Add note');
  // Filling replaces the refused text. The word "fomo" is needed again by the test of the quick
  // filter.
  await page.locator('::-p-aria(Note to add)').fill('Chased it, fomo');
  // A press beside the form only puts the text aside.
  await page.locator('[aria-label="Selected trades"] > b').click();
  await page.waitForSelector('::-p-aria(Note to add)', { hidden: true });
  await press(page, 'Add note');
  // Nothing is typed again after the form was reopened, so the note that arrives is the text put
  // aside.
  await press(page, 'Add to 50 trades');
  await see(page, 'Added the note to 50 trades.');
  await page.locator('[aria-label="Selected trades"] ::-p-text(Clear)').click();
});

it('goes on from the trade that was shown last', async () => {
  const { page } = journey;
  const [first, second] = await rowIds();
  await page.locator(`tr[data-trade-id="${first}"] td:nth-child(3)`).click();
  await page.waitForSelector('[role=dialog]');
  await page.keyboard.press('ArrowRight');
  await page.locator(`tr[data-trade-id="${second}"][aria-selected=true]`).wait();
  await page.keyboard.press('Escape');
  // The keyboard returns to the row of the trade stepped to, not to the row that was clicked.
  await page.locator(`tr[data-trade-id="${second}"]:focus`).wait();
});

it('leads by keyboard from row to row and round an open trade, and on when what had the focus goes', async () => {
  const { page } = journey;
  const [first, second] = await rowIds();
  await page.focus(`tr[data-trade-id="${first}"]`);
  await page.keyboard.press('ArrowDown');
  await page.locator(`tr[data-trade-id="${second}"]:focus`).wait();
  await page.keyboard.press('Enter');
  await page.waitForSelector('[role=dialog] [data-place=window]:focus');
  const reached = new Set<string>();
  // Sixty presses are meant to lead round the open trade more than once. A set keeps each place
  // once, in the order first reached, so "DIV" (the dialog) and then "the frame" is the whole way.
  // "MAIN" would turn up if Tab got to the page behind.
  for (let stop = 0; stop < 60; stop++) {
    await page.keyboard.press('Tab');
    reached.add(
      await page.evaluate(() => document.activeElement?.closest('[role=dialog], main')?.tagName ?? 'the frame'),
    );
  }
  expect([...reached]).toEqual(['DIV', 'the frame']);
  await press(page, 'Close');

  await tick(0, 1);
  const clear = await page.waitForSelector('[aria-label="Selected trades"] ::-p-text(Clear)');
  // Pressed by key, the button has the focus and then vanishes together with its bar.
  await clear?.press('Enter');
  await page.waitForSelector('[aria-label="Selected trades"]', { hidden: true });
  // The focus has to land on a place within the page, or the next key would lead nowhere.
  await page.waitForSelector('main [data-place]:focus');
});

it('keeps a trade open whose note no longer passes the quick filter, and steps on from its place', async () => {
  const { page } = journey;
  await page.locator('::-p-aria(Filter trades)').fill('fomo');
  // These are the fifty trades that got the note "Chased it, fomo" in the first test.
  await see(page, '50 trades');
  const [, second, third] = await rowIds();
  await page.locator(`tr[data-trade-id="${second}"] td:nth-child(3)`).click();
  // This replaces the word the filter looks for, so from here on the open trade no longer passes.
  await page.locator('[role=dialog] textarea').fill('Waited');
  await see(page, 'Saved');
  await page.focus('[role=dialog] textarea');
  await page.keyboard.press('End');
  await page.keyboard.type(' for it');
  await see(page, 'Saved');
  // The same box took both parts, so saving the first neither closed the trade nor reset its text.
  expect(await page.$eval('[role=dialog] textarea', (box) => box.value)).toBe('Waited for it');

  await press(page, 'Next trade');
  // Only stepping on lets the changed trade go: 50 less 1. The next one is the third, counted from
  // the place the changed trade still held.
  await see(page, '49 trades');
  await page.locator(`tr[data-trade-id="${third}"][aria-selected=true]`).wait();
  await press(page, 'Close');
  await page.locator('search ::-p-text(Clear)').click();
  await see(page, '60 trades');
});

it('keeps the menu of a checklist open on its row while the trade gets another place in the order', async () => {
  const { page } = journey;
  const sortBySetup = () => page.locator('th button ::-p-text(Setup)').click();
  // Given a number it scrolls the table there first; without one it only reads the position. The
  // browser limits the position to what can be scrolled, so reading it back shows whether the
  // table is long enough.
  const scrolled = (to?: number) =>
    page.$eval(
      'main table',
      (table, to) => {
        const area = table.parentElement;
        if (area && to) area.scrollTop = to;
        return area?.scrollTop;
      },
      to,
    );
  expect(await scrolled(900)).toBe(900);
  await sortBySetup();
  // Another order starts at the top again.
  expect(await scrolled()).toBe(0);
  const [first] = await rowIds();
  await page.locator('[title="Pick Setup"]').click();
  await press(page, 'Pullback');
  await press(page, 'Range break');
  await page.locator(`tr[data-trade-id="${first}"] ::-p-text(Pullback, Range break)`).wait();
  // The new setups give the trade another place in this order, but its row has to wait while the
  // menu is open on it.
  expect((await rowIds())[0]).toBe(first);
  await page.keyboard.press('Escape');
  // With the menu closed the row may move, here from the first place to the last. The move is
  // waited for, as it need not be done when the key press returns.
  await page.waitForFunction(
    (id) => document.querySelector('tbody tr:last-child')?.matches(id),
    {},
    `[data-trade-id="${first}"]`,
  );
  // The tests that follow work with the table ordered by date again.
  await page.locator('th button ::-p-text(Date / time)').click();
});

it('leaves the rows where they are while trades are tagged out of the filter, and closes a menu without opening a trade', async () => {
  const { page } = journey;
  await tick(0, 2);
  await press(page, 'Checklist');
  await press(page, 'Add Trend day');
  await see(page, 'Added “Trend day” to 3 trades.');
  await page.keyboard.press('Escape');
  await page.locator('[aria-label="Selected trades"] ::-p-text(Clear)').click();
  await page.locator('::-p-aria(Filter trades)').fill('trend day');
  await see(page, '3 trades');
  const ids = await rowIds();

  const [first, , third] = await page.$$('[title="Pick Context"]');
  // The third row's button serves as a mark: if a row above it went too early, it would move up.
  const place = await third?.boundingBox();
  // The second click of a double-click doesn't close the menu again.
  await first?.click({ count: 2 });
  await page.locator('[role=dialog] ::-p-text(Trend day)').click();
  await see(page, '2 trades');
  // The count already says two, while all three rows still stand in their old order.
  expect(await rowIds()).toEqual(ids);
  await page.locator(`tr[data-trade-id="${ids[2]}"] td:nth-child(3)`).click();
  // The press on another row was used up by closing the menu.
  expect(await page.$$('[role=dialog]')).toHaveLength(0);
  expect(await third?.boundingBox()).toEqual(place);
  // Only now does the row that was tagged out go, and the list matches its count.
  await page.waitForFunction(() => document.querySelectorAll('tr[data-trade-id]').length === 2);

  // By key, the row stays until the keyboard has gone on from it.
  const [changed, next] = await rowIds();
  await (await page.$(`tr[data-trade-id="${changed}"] [title="Pick Context"]`))?.press('Enter');
  await (await page.waitForSelector('[role=dialog] ::-p-aria(Trend day)'))?.press('Space');
  await see(page, '1 trade');
  await page.keyboard.press('Escape');
  // This gives the row time to go, which it must not do while the keyboard is on it. Without the
  // pause the test would pass even if the row left a moment later.
  await new Promise((done) => setTimeout(done, 1200));
  await page.keyboard.press('ArrowDown');
  // The arrow key finds its way from the row that is about to go to the one below it.
  await page.locator(`tr[data-trade-id="${next}"] :focus`).wait();
  // What waits to leave the list isn't selected with the rest.
  await page.locator('thead input[type=checkbox]').click();
  await see(page, '1 of 1 selected');
  await page.locator('[aria-label="Selected trades"] ::-p-text(Clear)').click();
  await page.locator('search ::-p-text(Clear)').click();
  await see(page, '60 trades');
});

it('sorts by a press anywhere in a column’s head, and opens a menu there that is as wide as its words', async () => {
  const { page } = journey;
  const head = await page.waitForSelector('th[aria-sort=descending]');
  const { width = 0 } = (await head?.boundingBox()) ?? {};
  // A point 3 pixels inside the right edge and 3 below the top, away from the words: in a head 120
  // wide that is x 117.
  const offset = { x: width - 3, y: 3 };
  await head?.click({ offset });
  await page.waitForSelector('th[aria-sort=ascending]');
  await head?.click({ offset, button: 'right' });
  const menu = await page.waitForSelector('[role=menu]');
  // The menu must not take its width from elsewhere and stretch across the table.
  expect((await menu?.boundingBox())?.width).toBeLessThan(300);
  await page.keyboard.press('Escape');
  // A hand that shakes begins to drag the column. One that puts it back where it was doesn't press it.
  const { x, y } = (await head?.clickablePoint(offset)) ?? { x: 0, y: 0 };
  // With 6 the pointer moves 6 pixels to the left and stays there, which still counts as a press
  // and turns ascending into descending. With 60 it goes far out and comes back to the same 6
  // pixels, which is a drag, so the order stays descending.
  for (const far of [6, 60]) {
    await page.mouse.move(x, y);
    await page.mouse.down();
    await page.mouse.move(x - far, y + 1, { steps: 3 });
    await page.mouse.move(x - 6, y + 1, { steps: 3 });
    await page.mouse.up();
    // The second round expects that nothing changes, so there is no event to wait for, only time
    // in which a wrong press would show.
    await new Promise((done) => setTimeout(done, 200));
    expect(await head?.evaluate(({ ariaSort }) => ariaSort)).toBe('descending');
  }
});

it('opens a trade beside the table by a double-click too, and keeps the panel in a smaller window', async () => {
  const { page } = journey;
  await page.locator('tr[data-trade-id] td:nth-child(3)').click();
  await press(page, 'Show as side panel');
  await press(page, 'Close');
  await page.locator('tr[data-trade-id] td:nth-child(3)').click({ count: 2 });
  await press(page, 'Panel width: automatic');
  await page.focus('[role=separator]');
  // Thirty steps ask for a wide panel, so that the smaller window has to cut it down.
  for (let step = 0; step < 30; step++) await page.keyboard.press('ArrowLeft');
  await page.setViewport({ width: 1024, height: 640 });
  const panel = await page.$eval('[aria-label="Trade details"]', (element) => element.getBoundingClientRect().toJSON());
  // The right edge takes 1024 - 1008 = 16. The panel begins at 1008 - 620 = 388, which leaves 28
  // beside the table's 360 for the left edge and the gap.
  expect(panel).toMatchObject({ right: 1008, width: 620 }); // 1024 less the page’s edges, the gap and 360 for the table

  // A double click sets the width back, but not a press after which it is dragged.
  const { x, y } = (await (await page.$('[role=separator]'))?.clickablePoint()) ?? { x: 0, y: 0 };
  await page.mouse.click(x, y);
  // Right after the click this counts as the second press of a double click, but it is held and
  // dragged before it is let go.
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.move(x + 100, y, { steps: 3 });
  await page.mouse.up({ clickCount: 2 });
  await page.locator('::-p-aria(Panel width: manual)').wait();
  await page.locator('[role=separator]').click({ count: 2 });
  await page.locator('::-p-aria(Panel width: automatic)').wait();

  // The row stays under the pointer, though the filters above the table wrap beside a panel.
  await press(page, 'Close');
  const cell = await page.waitForSelector('tr[aria-rowindex="8"] td:nth-child(3)');
  const place = await cell?.boundingBox();
  await cell?.click();
  await page.waitForSelector('[aria-label="Trade details"]');
  // Only the height is compared, since the table gets narrower beside the panel.
  expect((await cell?.boundingBox())?.y).toBe(place?.y);
  await page.setViewport({ width: 1600, height: 1000 });

  // In sight again on return, whatever height the rows have by then.
  await page.locator('tr[data-trade-id]:last-child td:nth-child(3)').click();
  // The way leads through the settings to taller rows and back to the table, so an old scroll
  // position would no longer fit the last row.
  for (const place of ['Settings', 'Appearance', 'Roomy', 'Trades']) await press(page, place);
  const open = await page.waitForSelector('tr[aria-selected=true]');
  expect(await open?.isIntersectingViewport()).toBe(true);
  // The later tests find the trade opening as a pop-up again.
  await press(page, 'Show as centered pop-up');
  await press(page, 'Close');
});

it('ends all ticks with another filter, but not with the same one chosen again after a bulk change', async () => {
  const { page } = journey;
  const choose = async (menu: string, option: string) => {
    // A filter's button is found by the choice it shows at the moment, so the name to pass depends
    // on what was chosen before.
    await page.locator(`[aria-label=Filters] ::-p-aria(${menu})`).click();
    await page.locator(`[role=menu] ::-p-text(${option})`).click();
  };
  await choose('All strategies', 'No strategy');
  await page.keyboard.press('Escape');
  await tick(0, 2);
  await page.locator('::-p-aria(Filter trades)').fill('nowhere');
  await see(page, '0 trades');
  await page.locator('search ::-p-text(Clear)').click();
  // The quick filter hid every row for a while, but the ticks came through it.
  await see(page, '3 of 60 selected');
  await press(page, 'Strategies');
  // With a strategy the three trades no longer pass "No strategy", yet they stay ticked and
  // listed.
  await press(page, 'Add Breakout');
  await see(page, 'to 3 trades.');
  await page.keyboard.press('Escape');
  // Choosing what is already chosen is no other filter, so the ticks have to stand.
  await choose('All time', 'All time');
  await page.waitForSelector('[role=menu]', { hidden: true });
  await see(page, '3 of 60 selected');

  // This does change the filter, as "No strategy" falls away, and the ticks end with it.
  await page.locator('[aria-label=Filters] ::-p-text(Clear)').click();
  await page.waitForSelector('[aria-label="Selected trades"]', { hidden: true });
  await see(page, '60 trades');
});

it('deletes the ticked trades into the bin', async () => {
  const { page } = journey;
  // The ids are kept to bring the same trades back from the bin at the end.
  const ids = (await rowIds()).slice(0, 3);
  const row = await page.waitForSelector(`tr[data-trade-id="${ids[0]}"]`);
  const place = await row?.boundingBox();
  await tick(0, 2);
  await see(page, '3 selected');
  // The bar for the selected trades must not push the rows down when it comes up.
  expect(await row?.boundingBox()).toEqual(place);
  await page.setViewport({ width: 1400, height: 1000 });
  const tops = () =>
    page.$$eval('[aria-label="Selected trades"] > button', (buttons) =>
      buttons.map((button) => button.getBoundingClientRect().top),
    );
  const before = await tops();
  await page.locator('[aria-label="Selected trades"] ::-p-text(Delete)').click();
  await page.waitForSelector('[role=alertdialog]');
  // The question leaves the buttons on their line, and that line under the pointer.
  expect(new Set(await tops())).toEqual(new Set(before.slice(0, 1)));
  await page.setViewport({ width: 1600, height: 1000 });
  await page.locator('[role=alertdialog] button').click();
  await see(page, '57 trades');

  // The trades are restored by a request and not by a press in the page, so the page is loaded
  // anew before the full sixty are expected.
  await ask(page, 'restoreTrades', ids);
  await page.reload();
  await see(page, '60 trades');
});

it('leaves the table where it was scrolled to when a notice comes up', async () => {
  const { page } = journey;
  await page.locator('tr[data-trade-id]:last-child input[type=checkbox]').click();
  const table = await page.waitForSelector('main div:has(> table)');
  // The row ticked last is out of sight, at the height of the notice.
  const scrolled = await table?.evaluate((element) => {
    // Brings the ticked box to 40 pixels above the window's lower edge. With its top at 700 in a
    // window 1000 high, 700 - 960 = -260 is added, so the table scrolls back by 260 and the box
    // sinks to 960.
    element.scrollTop += (document.activeElement?.getBoundingClientRect().top ?? 0) - (window.innerHeight - 40);
    return element.scrollTop;
  });
  await tell(page, 'dialogMissing', null);
  // The notice counts as shown once the page has made room for it. Comparing earlier could miss a
  // jump of the table.
  await page.waitForFunction(() => Number.parseFloat(document.documentElement.style.getPropertyValue('--notices')) > 0);
  expect(await table?.evaluate((element) => element.scrollTop)).toBe(scrolled);
  await page.locator('[role=alert] button').click();
  await page.locator('[aria-label="Selected trades"] ::-p-text(Clear)').click();
});

it('writes 0R where the losses end', async () => {
  const { page } = journey;
  // With a default risk set, results can be counted in R. The page is loaded again to draw the
  // chart with it.
  await ask(page, 'setRiskSettings', { ...DEFAULT_RISK_SETTINGS, defaultRisk: 100 });
  await page.reload();
  const placeOf = async (part: string) => {
    const found = await page.waitForSelector(`[aria-label="R distribution"] ${part}`);
    return (await found?.boundingBox()) ?? { x: 0, width: 0 };
  };
  const label = await placeOf('div > span:nth-child(2)');
  const firstGain = await placeOf('i[title^="0R to"]');
  // Parts without a box both count as x 0, and would then seem to meet exactly. This rules that
  // out.
  expect(firstGain.x).toBeGreaterThan(0);
  // The label's middle has to meet the left edge of the first gain: a label at 390 that is 20 wide
  // has its middle at 400, so the bar may begin between 397 and 403, ends not included.
  expect(Math.abs(label.x + label.width / 2 - firstGain.x)).toBeLessThan(3);
});
