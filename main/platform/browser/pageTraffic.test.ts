/*
 * Checks in a real browser that pictures are answered in turn. The session's send is wrapped to
 * note how many calls are under way as each begins, so the wrapping must come before answerPage
 * makes its first call.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, vi } from 'vitest';
import { PAGE_ORIGIN } from '../../../bridge/wire';
import { browserPaths } from './browserPaths';
import { launchBrowser } from './launchBrowser';
import { answerPage } from './pageTraffic';

it('hands the browser one picture at a time, however many the page asks for', async () => {
  const profileFolder = mkdtempSync(join(tmpdir(), 'kestrune-traffic-'));
  const { browser, page } = await launchBrowser(browserPaths(), { profileFolder, headless: true });
  const session = await page.createCDPSession();
  // Taken before the spy replaces it, or the wrapper would call itself without end.
  const send = session.send.bind(session);
  const underWay: number[] = [];
  let count = 0;
  vi.spyOn(session, 'send').mockImplementation(async (...sent) => {
    count += 1;
    underWay.push(count);
    return send(...sent).finally(() => {
      count -= 1;
    });
  });
  const pictures = Array.from({ length: 9 }, (_, place) => `<img src="kestrune-shot://shots/${place}.png">`);
  await answerPage(session, {
    pageFiles: async () => ({ type: 'text/html', bytes: Buffer.from(pictures.join('')) }),
    schemes: new Map([['kestrune-shot', async () => ({ type: 'image/png', bytes: Buffer.alloc(99_999) })]]),
    request: async () => ({ ok: false, text: '' }),
    leave: () => {},
  });
  await page.goto(PAGE_ORIGIN);
  // The document is answered first, so the last calls are the pictures'. Sent all at once they
  // would count up: 1, 2, 3.
  expect(underWay.slice(-pictures.length)).toEqual(pictures.map(() => 1));
  await browser.close();
  rmSync(profileFolder, { recursive: true, force: true, maxRetries: 5 });
});
