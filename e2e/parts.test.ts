/*
 * Tries the shared controls by themselves, on a sample page that is built for these tests and
 * shown in a browser without the program behind it. Fields, dialogs, lists, charts and boxes are
 * worked with real keys, mouse and touch, since focus and half typed text are what matters here.
 * Small helpers read back what a control shows and what its owner has stored, and many checks poll
 * because the page catches up a little later.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser, KeyInput, Page } from 'puppeteer-core';
import { build } from 'vite';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { PAGE_ORIGIN } from '../bridge/wire';
import { browserPaths } from '../main/platform/browser/browserPaths';
import { launchBrowser } from '../main/platform/browser/launchBrowser';
import { builtPages } from '../main/platform/browser/pageFiles';
import { answerPage } from '../main/platform/browser/pageTraffic';
import { press, see } from './journey';

// The page of all shared controls, which isn't part of the program.
const folder = mkdtempSync(join(tmpdir(), 'kestrune-parts-'));
let browser: Browser;
let page: Page;

beforeAll(async () => {
  const outDir = join(folder, 'pages');
  // The pages go to the temporary folder, so the program's own build isn't touched.
  await build({ logLevel: 'error', build: { outDir, rolldownOptions: { input: 'renderer/parts.html' } } });
  ({ browser, page } = await launchBrowser(browserPaths(), { profileFolder: join(folder, 'profile'), headless: true }));
  await page.setViewport({ width: 1600, height: 1000 });
  // The browser's requests are answered from the built files, with no server running. Any call to
  // a back end gets `null` as its answer.
  await answerPage(await page.createCDPSession(), {
    pageFiles: builtPages(outDir),
    schemes: new Map(),
    request: async () => ({ ok: true, text: 'null' }),
    leave() {},
  });
});
afterAll(async () => {
  // The browser goes first, as its profile lies in the folder that is removed next. It is unset if
  // the build or the launch failed.
  await browser?.close();
  rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
});
beforeEach(async () => {
  // Loading the page anew drops open dialogs and half typed text, so a test doesn't start with
  // what the one before left open.
  await page.goto(`${PAGE_ORIGIN}/parts.html`);
});

it('keeps what is typed in a field until it is left, and puts back what can’t be taken', async () => {
  await type('When left', '25');
  // 25 is typed but not yet taken: the owner keeps 10 until Enter or leaving the field.
  expect(await stored('When left')).toBe('10');
  await page.keyboard.press('Enter');
  expect(await stored('When left')).toBe('25');
  await type('When left', 'many');
  await page.keyboard.press('Tab');
  expect(await textOf('When left')).toBe('25');
  await type('When left', '30');
  await page.keyboard.press('Escape');
  await page.keyboard.press('Tab');
  expect(await stored('When left')).toBe('25');

  // On the way to 0.5 stands a 0, which is no limit.
  await type('At once', '0.5');
  expect([await textOf('At once'), await stored('At once')]).toEqual(['0.5', '0.5']);
  await page.keyboard.press('Tab');
  await type('At once', '0');
  await page.keyboard.press('Tab');
  expect(await textOf('At once')).toBe('0.5');
  // 25 is a limit, 250 is none: what was there before the first digit comes back.
  for (const leave of ['Tab', 'Escape', 'Enter'] as const) {
    await type('At once', '250');
    // The entry passes 25 on its way, which is stored at once; the further 0 makes it 250, which
    // isn't. Leaving has to bring back 0.5, the value before the first digit, and not the 25 from
    // halfway. Each round therefore starts from 0.5 again.
    expect(await stored('At once')).toBe('25');
    await page.keyboard.press(leave);
    expect([await textOf('At once'), await stored('At once')]).toEqual(['0.5', '0.5']);
  }
});

it('reads and shows days in the trader’s format, typed or chosen', async () => {
  await press(page, 'MM/DD/YY (06/10/26)');
  expect(await textOf('Any day')).toBe('09/04/26');
  await type('Any day', '02/30/26');
  await page.keyboard.press('Tab');
  // There is no 30 February. This field leaves the text to be corrected and stores nothing, unlike
  // the two below, which put their former day back.
  expect([await textOf('Any day'), await stored('Any day')]).toEqual(['02/30/26', '']);
  await type('Any day', '02/28/26');
  expect(await stored('Any day')).toBe('2026-02-28');

  // Tab goes on to the button of the calendar, and Enter opens it on the typed day.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect.poll(focused).toBe('02/28/26');
  // One day on from 28 February 2026 is 1 March, as it is no leap year, and one week down is 8
  // March.
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  expect([await textOf('Any day'), await stored('Any day')]).toEqual(['03/08/26', '2026-03-08']);
  expect(await focused()).toBe('Choose a day');

  for (const day of ['Always a day', 'Perhaps a day']) {
    // On the way to a year of three digits stands one of two.
    for (const wrong of ['02/30/26', '09/04/26x', '03/05/202']) {
      // 03/05/202 passes 03/05/20, which is a day by itself. What comes back has to be the day
      // from before the typing began.
      await type(day, wrong);
      await page.keyboard.press('Tab');
      expect([await textOf(day), await stored(day)]).toEqual(['09/04/26', '2026-09-04']);
    }
    await type(day, '03/05/26');
    expect(await stored(day)).toBe('2026-03-05');
    await page.keyboard.press('Tab');
    // Left blank, the first field keeps its last day and the second goes to none.
    await type(day, ' ');
    await page.keyboard.press('Tab');
  }
  expect([await stored('Always a day'), await stored('Perhaps a day')]).toEqual(['2026-03-05', 'none']);
});

it('goes on with what was begun after a look at another window', async () => {
  const session = await page.createCDPSession();
  const { windowId } = await session.send('Browser.getWindowForTarget');
  // Minimizing takes the focus from the document and the normal state gives it back. Each step
  // waits until the page has noticed, or the next keys could come too early.
  const lookAway = async () => {
    for (const windowState of ['minimized', 'normal'] as const) {
      await session.send('Browser.setWindowBounds', { windowId, bounds: { windowState } });
      await expect.poll(() => page.evaluate(() => document.hasFocus())).toBe(windowState === 'normal');
    }
  };

  await type('When left', '2');
  await lookAway();
  // A complete entry counts meanwhile.
  expect(await stored('When left')).toBe('2');
  // The 5 has to join the 2 that was there before the look away. If coming back began a new entry,
  // the field would end with 5.
  await page.keyboard.type('5');
  await page.keyboard.press('Tab');
  expect([await textOf('When left'), await stored('When left')]).toEqual(['25', '25']);

  // Called off, or 300 in the end, which is no limit.
  for (const keys of [['Escape'], ['0', 'Tab']] as const) {
    // 30 may count while the window is away, yet the entry isn't finished: Escape, or a 0 that
    // makes it 300, leads back to 25.
    await type('When left', '30');
    await lookAway();
    for (const key of keys) await page.keyboard.press(key);
    expect([await textOf('When left'), await stored('When left')]).toEqual(['25', '25']);
  }

  await type('Any day', '9 Jun 20');
  await lookAway();
  await page.keyboard.type('26');
  expect([await textOf('Any day'), await stored('Any day')]).toEqual(['9 Jun 2026', '2026-06-09']);

  await press(page, 'Open form');
  await expect.poll(focused).toBe('Name');
  const place = { x: 5, y: 5, button: 'left', clickCount: 1 } as const;
  // The press that brings the window back is older than the keyboard in it.
  const timestamp = Date.now() / 1000;
  await lookAway();
  await session.send('Input.dispatchMouseEvent', { type: 'mousePressed', timestamp, ...place });
  await session.send('Input.dispatchMouseEvent', { type: 'mouseReleased', timestamp, ...place });
  expect(await focused()).toBe('Name');
  // A press with the present time does close the dialog. It is repeated until the dialog is gone.
  await expect
    .poll(async () => {
      await page.mouse.click(place.x, place.y);
      return page.$('[role=dialog]');
    })
    .toBeNull();
});

it('submits a dialog with Enter and goes back to the button that opened it', async () => {
  await press(page, 'Open form');
  await expect.poll(focused).toBe('Name');
  // With no name the dialog stays open and keeps the focus in its field, so the name can be typed
  // right away.
  await page.keyboard.press('Enter');
  await see(page, 'Enter a name.');
  await page.keyboard.type('RSI');
  await page.keyboard.press('Enter');
  await expect.poll(focused).toBe('Open form');
});

it('shows one note in both of its boxes, and keeps a refused text until it can be saved', async () => {
  await type('My notes', 'no plan');
  await page.keyboard.press('Tab');
  // The message is looked for only up to its apostrophe, so it doesn't matter which kind that is.
  await see(page, 'Couldn');
  expect(await textOf('The same notes')).toBe('no plan');
  await page.focus('::-p-aria(The same notes)');
  // Selects the whole refused text, so that the new one replaces it and isn't added to it.
  await pressWithControl('a');
  await page.keyboard.type('a plan');
  expect(await textOf('My notes')).toBe('a plan');
  await expect.poll(() => page.$eval('[role=status]', (line) => line.textContent)).toBe('Saved');
});

it('moves an entry of a list by keyboard, and the focus with it', async () => {
  await page.focus('::-p-aria(Move Patience)');
  await pressWithControl('ArrowDown');
  await pressWithControl('ArrowDown');
  // Patience began at the top and has passed two entries. The second key press only works if the
  // focus stayed on its grip after the first.
  expect(await entries()).toEqual(['Stop moved', 'Full size', 'Patience', 'News']);
  expect(await focused()).toBe('Move Patience');
});

it('moves an entry to where it is let go, also right after it came there', async () => {
  const from = await (await page.waitForSelector('::-p-aria(Move Patience)'))?.clickablePoint();
  const to = await (await page.waitForSelector('::-p-aria(Move Full size)'))?.boundingBox();
  if (!from || !to) throw new Error('No grip');
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  // A few small steps begin the drag. The next move goes in one leap to 2 pixels above the lower
  // edge of the grip of “Full size”, and the button is let go at once, with no time for the list
  // to settle.
  await page.mouse.move(from.x, from.y + 8, { steps: 4 });
  await page.mouse.move(from.x, to.y + to.height - 2);
  await page.mouse.up();
  await expect.poll(entries).toEqual(['Stop moved', 'Full size', 'Patience', 'News']);
});

/** The list to rearrange. */
function entries(): Promise<string[]> {
  return page.$$eval('li > [aria-label^="Move "]', (grips) =>
    grips.map((grip) => grip.parentElement?.textContent ?? ''),
  );
}

it('tells all lines of a place, opens the dot that was pointed at, and steps through enlarged charts', async () => {
  await expect.poll(() => tip('Two long lines')).toMatch(/^Trade .*As traded: .*Simulated: /);
  await expect.poll(() => tip('Many dots')).toMatch(/^Dot /);
  // Hovering and clicking both aim at the middle of the chart, so the dot read here is the one the
  // click has to open.
  const dot = /^Dot \d+/.exec(await tip('Many dots'))?.[0];
  await page.click('::-p-aria(Many dots[role="image"])');
  await expect.poll(() => page.$eval('header output', (picked) => picked.textContent)).toBe(dot);

  await press(page, 'Expand Two long lines');
  await page.keyboard.press('ArrowRight');
  await page.waitForSelector('::-p-aria(Running result[role="dialog"])');
  await page.keyboard.press('Escape');
  await expect.poll(() => page.$('[role=dialog]')).toBeNull();
});

it('draws a chart again after the browser has restarted its graphics', async () => {
  await expect.poll(() => tip('Two long lines')).toMatch(/^Trade /);
  const canvas = await page.locator('[aria-label="Two long lines"] canvas').waitHandle();
  // Listening starts before the graphics process is ended; the event could otherwise pass unheard.
  // The promise is awaited only afterwards.
  const restored = canvas.evaluate((one) => new Promise((resolve) => one.addEventListener('contextrestored', resolve)));
  // Processes are listed for the browser as a whole, so the session is opened on the browser and
  // not on the page.
  const session = await browser.target().createCDPSession();
  const { processInfo } = await session.send('SystemInfo.getProcessInfo');
  // Without a graphics process `NaN` makes `kill` throw. A 0 in its place would mean the test's
  // own process group on some systems.
  process.kill(processInfo.find(({ type }) => type === 'GPU')?.id ?? Number.NaN);
  await restored;
  const isDrawn = (one: Element) =>
    one instanceof HTMLCanvasElement &&
    one
      .getContext('2d')
      ?.getImageData(0, 0, one.width, one.height)
      .data.some((part) => part > 0);
  // A cleared canvas has only zeros as its pixels, so a single part above 0 shows that something
  // has been drawn again.
  await expect.poll(() => canvas.evaluate(isDrawn)).toBe(true);
});

it('leaves the wheel to the page after a finger has swiped over a chart', async () => {
  await expect.poll(() => tip('Two long lines')).toMatch(/^Trade /);
  const chart = await page.locator('[aria-label="Two long lines"]').waitHandle();
  const { x, y } = await chart.clickablePoint();
  const finger = await page.touchscreen.touchStart(x, y);
  // The finger goes up by 10 pixels at a time, 80 in all.
  for (let step = 1; step <= 8; step++) await finger.move(x, y - 10 * step);
  await finger.end();
  // The page has scrolled, and the chart with it.
  await page.hover('[aria-label="Two long lines"]');
  // The promise is wrapped in an object because `evaluateHandle` would wait for a bare one, and
  // the wheel is turned only after this. The listener sits on the window, where the event arrives
  // after the chart has had it.
  const wheel = await page.evaluateHandle(() => ({
    isTaken: new Promise((resolve) => window.addEventListener('wheel', (event) => resolve(event.defaultPrevented))),
  }));
  await page.mouse.wheel({ deltaY: 100 });
  expect(await wheel.evaluate(({ isTaken }) => isTaken)).toBe(false);
});

it('arranges boxes by mouse and by keyboard, and shows them so again', async () => {
  await press(page, 'Customize');
  const before = await boxPlaces();
  const notes = await page.waitForSelector('::-p-aria(Move Notes)');
  await notes?.scrollIntoView();
  const from = await notes?.clickablePoint();
  if (!from) throw new Error('No grip');

  // Away over another box and back, then to the top of the next column for good.
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  await page.mouse.move(from.x, from.y - 220, { steps: 5 });
  // Waits until the other boxes have really made way; going back at once would prove nothing.
  await expect.poll(boxPlaces).not.toEqual(before);
  await page.mouse.move(from.x, from.y, { steps: 5 });
  await page.mouse.up();
  await expect.poll(boxPlaces).toEqual(before);

  await page.focus('::-p-aria(Move Facts)');
  await page.keyboard.press('ArrowRight');
  // Facts has moved one column to the right when it stands at the left edge that the chart had
  // before.
  await expect.poll(async () => (await boxPlaces()).facts?.x).toBe(before.chart?.x);
  await page.keyboard.down('Shift');
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.up('Shift');
  await expect.poll(async () => (await boxPlaces()).facts?.width).toBeLessThan(before.facts?.width ?? 0);
  await press(page, 'Done');

  // Boxes may still be sliding to their places, and these are compared after the reload, so they
  // have to be at rest first.
  await expect.poll(async () => overlaps(Object.values(await boxPlaces()))).toBe(false);
  const after = await boxPlaces();
  await page.reload();
  await expect.poll(boxPlaces).toEqual(after);

  // A narrow box is higher. Put back, it must not keep that height.
  await press(page, 'Customize');
  await page.focus('::-p-aria(Move Figures)');
  await page.keyboard.down('Shift');
  // Six steps make the box so narrow that its text needs more lines and the box more height.
  for (let column = 0; column < 6; column++) await page.keyboard.press('ArrowLeft');
  await page.keyboard.up('Shift');
  await expect.poll(async () => (await boxPlaces()).figures?.height).toBeGreaterThan(before.figures?.height ?? 0);
  await press(page, 'Reset');
  await expect.poll(boxPlaces).toEqual(before);
});

async function type(field: string, text: string): Promise<void> {
  // The click has to select what a number field holds: after 25 is typed over 10, the tests expect
  // 25 and not 1025.
  await page.click(`::-p-aria(${field})`);
  await page.keyboard.type(text);
}

async function pressWithControl(key: KeyInput): Promise<void> {
  await page.keyboard.down('Control');
  await page.keyboard.press(key);
  await page.keyboard.up('Control');
}

function textOf(field: string): Promise<string> {
  // Something without a value, such as a button, gives an empty text and not an error.
  return page.$eval(`::-p-aria(${field})`, (found) => ('value' in found ? String(found.value) : ''));
}

/** What the sample's owner of the field holds. */
function stored(field: string): Promise<string> {
  return page.$eval(`::-p-aria(${field})`, (found) => {
    // Goes up to the nearest `div` that has an `output` as its direct child, which is where the
    // sample page shows the stored value.
    const holder = found.closest('div:has(> output)');
    return holder?.querySelector('output')?.textContent?.replace('Stored: ', '') ?? '';
  });
}

function focused(): Promise<string> {
  return page.evaluate(() => {
    const now = document.activeElement;
    const label = now instanceof HTMLInputElement ? now.labels?.[0]?.textContent : null;
    // The first name that exists is taken: the ARIA label, then the label of an input, then the
    // text itself.
    return now?.ariaLabel ?? label ?? now?.textContent ?? '';
  });
}

type Place = { x: number; y: number; width: number; height: number };

/** Where each box stands on its grid. */
function boxPlaces(): Promise<Record<string, Place>> {
  return page.$$eval('[data-grid-id]', (boxes) =>
    Object.fromEntries(
      boxes.map((box) => {
        const { x, y, width, height } = box.getBoundingClientRect();
        const grid = box.parentElement?.getBoundingClientRect();
        // Places are measured from the corner of the grid, so scrolling the page doesn't change
        // them: a box at 340 in a grid at 300 stands at 40 before and after.
        return [box.getAttribute('data-grid-id'), { x: x - (grid?.x ?? 0), y: y - (grid?.y ?? 0), width, height }];
      }),
    ),
  );
}

function overlaps(places: readonly Place[]): boolean {
  // Each pair is compared once, as only later boxes are looked at. Boxes that merely touch don't
  // overlap: one from 0 to 100 and one from 100 fail the test 100 < 100.
  return places.some((a, place) =>
    places
      .slice(place + 1)
      .some((b) => a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height),
  );
}

/** What a chart tells of its middle. */
async function tip(chart: string): Promise<string> {
  // The pointer has to be over the chart first, as the text that is read next comes from the place
  // pointed at. Drawing may take a moment, which is why callers poll.
  await page.hover(`::-p-aria(${chart}[role="image"])`);
  return page.$eval(`::-p-aria(${chart}[role="image"])`, (drawn) => drawn.textContent);
}
