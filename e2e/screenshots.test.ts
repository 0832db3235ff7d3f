/*
 * Covers how screenshots get into a trade and what becomes of them: pasting, captions, the viewer,
 * deletion, dropping a file, dragging a picture and a file that has lost its content. One trade
 * serves all tests, so the number of pictures carries over from one to the next. The helpers at
 * the end produce real clipboard and mouse input, and listen in the page for the events that
 * follow from it.
 */
import { readdirSync, truncateSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'puppeteer-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { makeTrades } from '../bench/makeTrades';
import { tradesListText } from '../bench/tradesListText';
import { PAGE_ORIGIN } from '../bridge/wire';
import { ask, type Journey, PICTURE, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney({ trades: 1 });
  await press(journey.page, 'Trades');
});
afterAll(() => journey.end());

it('keeps pasted screenshots with their captions, and puts a deleted one into the bin', async () => {
  const { page } = journey;
  await page.locator('tr[data-trade-id]').click();
  await see(page, 'Drop images here');
  await copyImage(page);
  await paste(page);
  await see(page, '(1)');
  // Whoever doesn't see it pastes it again.
  await page.waitForFunction(() => {
    const { top = -1, bottom = 0 } = document.querySelector('li img')?.getBoundingClientRect() ?? {};
    return top > 0 && bottom < window.innerHeight;
  });
  await paste(page);
  await see(page, '(2)');

  await page.locator('::-p-aria(Screenshot caption)').click();
  await page.keyboard.type('Swept the low');
  await page.keyboard.press('Tab');
  await page.locator('img[alt="Swept the low"]').click();
  await see(page, '1 of 2');
  // A light page would show through behind the small pictures.
  const backdrop = await page.$eval('[aria-label=Screenshot]', (viewer) => getComputedStyle(viewer).backgroundColor);
  // An opaque colour is reported as rgb(...), a translucent one as rgba(...).
  expect(backdrop).toMatch(/^rgb\(/);
  await page.keyboard.press('ArrowRight');
  await see(page, '2 of 2');
  // A picture is added to nothing that lies behind a dialog.
  await paste(page);
  // A question about new trades waits behind the picture.
  journey.choose.folder = journey.folder;
  writeFileSync(join(journey.folder, 'new.txt'), tradesListText(makeTrades(2)));
  await ask(page, 'chooseAutoImportFolder');
  await ask(page, 'setAutoImportEnabled', true);
  // The new file must have been found first, or the missing question below would only mean that it
  // was still too early.
  await expect.poll(() => ask(page, 'getPendingImports')).toContain('new.txt');
  expect(await page.$('::-p-aria(New Trades lists found)')).toBeNull();
  await page.keyboard.press('Escape');
  // Closing the picture lets the question come up, and it has to be answered before the page can
  // be used again.
  await press(page, 'Skip');

  await press(page, 'Delete screenshot');
  await press(page, 'Delete');
  // Two pictures less the deleted one leave one, which also shows that the paste behind the viewer
  // added nothing.
  await see(page, '(1)');
  expect(await ask(page, 'listDeletedScreenshots')).toContain('Swept the low');
});

it('takes a file from the moment it comes in, which may be the last before it is let go', async () => {
  const { page, folder } = journey;
  const file = join(folder, 'chart.png');
  writeFileSync(file, PICTURE);
  const { x, y } = await middleOf('::-p-text(Drop images here)');
  // The mask of 1 allows copying.
  const data = { items: [], files: [file], dragOperationsMask: 1 };
  const mouse = await page.createCDPSession();
  // The listener has to be in place before the drag is sent.
  const entry = await nextEvent('dragenter');
  await mouse.send('Input.dispatchDragEvent', { type: 'dragEnter', x, y, data });
  expect(await entry()).toEqual({ type: 'dragenter', taken: true });
  // No dragOver comes in between, so the drop counts only if the page already accepted the file on
  // dragenter.
  await mouse.send('Input.dispatchDragEvent', { type: 'drop', x, y, data });
  await see(page, '(2)');
});

it('leaves a picture in its place, whose address would be written into the note it is dragged to', async () => {
  const { mouse } = journey.page;
  const [from, to] = [await middleOf('button > img'), await middleOf('::-p-aria(Screenshot caption)')];
  // A draggable picture would fire dragstart before the button is let go, so mouseup coming first
  // proves that no drag began.
  const end = await nextEvent('dragstart', 'mouseup');
  await mouse.move(from.x, from.y);
  await mouse.down();
  // Several small moves are needed, as a browser starts a drag only after the pointer has
  // travelled some way.
  await mouse.move(to.x, to.y, { steps: 5 });
  await mouse.up();
  expect(await end()).toMatchObject({ type: 'mouseup' });
});

it('says in the place of a picture where its file belongs when that is empty', async () => {
  const shots = join(journey.folder, 'data', 'screenshots');
  // Without a length, truncateSync cuts a file to zero bytes, so the files still exist but are
  // empty.
  for (const name of readdirSync(shots)) truncateSync(join(shots, name));
  // The browser remembers what it has shown.
  await journey.restart();
  // Read from the journey only now, since a reference taken before the restart could belong to the
  // closed page.
  const { page } = journey;
  await page.locator('tr[data-trade-id]').click();
  // Pictures are loaded only near the view.
  await page.locator('::-p-aria(Screenshot caption)').click();
  await see(page, `belongs in ${shots}`);
});

/**
 * Waits for the element and gives a point on it in the coordinates that mouse input uses.
 */
async function middleOf(selector: string): Promise<{ x: number; y: number }> {
  const found = await journey.page.waitForSelector(selector);
  if (!found) throw new Error(`No ${selector}`);
  return found.clickablePoint();
}

/** Tells, when asked, which of these events came first from now on, and whether the page took it from the browser. */
async function nextEvent(...types: string[]): Promise<() => Promise<{ type: string; taken: boolean }>> {
  const next = await journey.page.evaluateHandle((types) => {
    const event = new Promise<{ type: string; taken: boolean }>((resolve) => {
      // Listening on the window lets handlers on the elements run first, so defaultPrevented shows
      // what they decided. Only the first event settles the promise; later ones change nothing.
      for (const type of types) addEventListener(type, (event) => resolve({ type, taken: event.defaultPrevented }));
    });
    // A bare promise would be awaited by evaluateHandle, which would then hang until the event.
    // Wrapped in an object, it comes back pending and the caller can go on to cause the event.
    return { event };
  }, types);
  return () => next.evaluate(({ event }) => event);
}

/**
 * Puts a PNG on the clipboard from inside the page. The permission is granted first, because no
 * user gesture stands behind this write. Only the left 80 of 160 pixels are filled.
 */
async function copyImage(page: Page): Promise<void> {
  await page.browserContext().overridePermissions(PAGE_ORIGIN, ['clipboard-sanitized-write']);
  await page.evaluate(async () => {
    const canvas = new OffscreenCanvas(160, 90);
    canvas.getContext('2d')?.fillRect(0, 0, 80, 90);
    await navigator.clipboard.write([new ClipboardItem({ 'image/png': await canvas.convertToBlob() })]);
  });
}

async function paste(page: Page): Promise<void> {
  await page.keyboard.down('Control');
  // A simulated key press does not by itself run the browser's editing command, so Paste is named
  // along with it.
  await page.keyboard.press('v', { commands: ['Paste'] });
  await page.keyboard.up('Control');
}
