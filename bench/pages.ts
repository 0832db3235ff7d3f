/*
 * Presses buttons in the running program and measures in the page how long it takes to settle and
 * how long its main thread was blocked at a stretch. Presses that are timed are collected under
 * their name, one for each of the five rounds, and come back as medians in the order of their
 * first use. The other clicks and presses only bring the page to where the next timed one has to
 * begin.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startKestrune } from '../main/host/startUp';
import { makeTenYears } from './tenYears';
import { median, type Timing } from './timing';

const ROUNDS = 5;

type Press = { selector: string; text: string };
type Pressed = { ms: number; standstill: number };

const nav = (text: string): Press => ({ selector: 'nav a, nav button', text });
const STEP_BACK: Press = { selector: '[aria-label="Previous period"]', text: '' };
const inBar = (text: string): Press => ({ selector: '[role=toolbar] button', text });

/** Changes what Dashboard and Insights show of a journal of ten years, and sees how long the window takes no key. */
export async function benchPages(): Promise<Timing[]> {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-pages-'));
  try {
    makeTenYears(folder);
    return await timePages(join(folder, 'data'));
  } finally {
    rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

export async function timePages(dataFolder: string): Promise<Timing[]> {
  const running = await startKestrune({ dataFolder, headless: true });
  if (running === null) throw new Error('Another copy runs on the data folder');
  const { page } = running;
  const times = new Map<string, Pressed[]>();
  // Adds one result to those of the same name, so a step repeated in each round ends up as one
  // median.
  const time = async (name: string, press: Press) => {
    const pressed = await page.evaluate(untilStill, press);
    times.set(name, [...(times.get(name) ?? []), pressed]);
  };
  try {
    await page.setViewport({ width: 1600, height: 1000 });
    await page.locator('main [aria-busy=false]').wait();
    for (let round = 0; round < ROUNDS; round += 1) {
      await time('the dashboard in R', inBar('R'));
      await time('the dashboard in $', inBar('$'));
      // Opens the menu of periods, whose button shows the current one. This year is chosen and
      // left by one untimed step back, so the timed step goes from one past year to the one before
      // it.
      await page.locator('::-p-aria(All time)').click();
      await page.locator('::-p-aria(This year)').click();
      await page.evaluate(untilStill, STEP_BACK);
      await time('the dashboard of another year', STEP_BACK);
      await page.locator('[role=toolbar] [aria-haspopup]').click();
      // Also puts the period back to where the next round expects it.
      await time('the dashboard of all time', { selector: '[role=menuitemradio]', text: 'All time' });
    }
    for (let round = 0; round < ROUNDS; round += 1) {
      // A reload drops what the scripts of the page hold in memory, so Insights opens afresh in
      // each round. The second opening, after a detour to Trades, still has that memory.
      await page.reload();
      await page.locator('main [aria-busy=false]').wait();
      await time('Insights', nav('Insights'));
      await page.evaluate(untilStill, nav('Trades'));
      await time('Insights again, with nothing changed', nav('Insights'));
      await page.evaluate(untilStill, nav('Dashboard'));
    }
  } finally {
    await running.close();
  }
  return [...times].flatMap(([name, pressed]) => [
    { name: `${name}, until drawn`, ms: median(pressed.map(({ ms }) => ms)) },
    { name: 'longest time without taking a key meanwhile', ms: median(pressed.map(({ standstill }) => standstill)) },
  ]);
}

/**
 * Runs in the page: presses, and waits until nothing on the page is said to be under way any more and each frame has
 * come at once for half a second.
 */
async function untilStill({ selector, text }: Press): Promise<Pressed> {
  // Compares the whole text, so "R" does not match a longer label with an R in it. If several
  // buttons fit, the first is pressed.
  const found = [...document.querySelectorAll<HTMLElement>(selector)].find((one) => one.textContent === text);
  // Fails the run when a label has changed, rather than timing a press that did not happen.
  if (!found) throw new Error(`Nothing to press: ${text}`);
  let standstill = 0;
  const observer = new PerformanceObserver((list) => {
    for (const { duration } of list.getEntries()) standstill = Math.max(standstill, duration);
  });
  // Browsers report tasks as long from 50 ms on, so a standstill of 0 means that none took that
  // long.
  observer.observe({ type: 'longtask' });
  // Gives earlier work time to finish; the pause lies before the start and is not part of ms.
  await new Promise((later) => setTimeout(later, 100));
  const start = performance.now();
  found.click();
  let busy = start;
  for (let before = start; before - busy < 500; ) {
    const frame = await new Promise<number>((drawn) => requestAnimationFrame(() => drawn(performance.now())));
    // The marks in the page keep it busy even while frames come smoothly, as when it waits for an
    // answer. If the last busy frame comes 340 ms after the press, the loop goes on to about 840
    // ms and 340 is returned.
    if (document.querySelector('main [aria-busy=true], main [role=status]') || frame - before > 50) busy = frame;
    before = frame;
  }
  observer.disconnect();
  return { ms: busy - start, standstill };
}
