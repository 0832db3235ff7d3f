/*
 * Opens a small page in a real headless browser for each test, and checks what page, browser and
 * program get to see of one another. The setup writes the page into a temporary folder and passes
 * options whose callbacks record into arrays; the tests then act on the page or the browser and
 * read those arrays. Some tests open a second window with a shell script in the browser's place,
 * to control how its process ends. The window has to be closed before the folder is removed, since
 * the browser's profile lies in it.
 */
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { decodeArguments, encode } from '../../../bridge/codec';
import { MESSAGE_BINDING, PACKED_HEADER, PUSH_RECEIVER } from '../../../bridge/wire';
import type { WindowPlacement } from '../host';
import { pause } from '../pause';
import { WindowClosed } from '../windowClosed';
import { type AppWindow, openAppWindow, type PushEvent } from './appWindow';
import { browserPaths } from './browserPaths';
import { builtPages } from './pageFiles';

/**
 * Has a link of each kind: in the same window, in a new one, to a file and to a mail address. The
 * inline script would change the title, so the title 'Test' proves that it hasn't run.
 */
const PAGE = `<!doctype html><title>Test</title><a id="web" href="https://example.com/web">web</a>
<a id="blank" target="_blank" href="http://example.com/blank">blank</a><a id="file" href="file:///etc/hosts">file</a>
<a id="mail" target="_blank" href="mailto:mail@example.com">mail</a>
<img src="kestrune-shot://shots/one.png"><script>document.title = 'inline script ran'</script>`;
const PLACEMENT: WindowPlacement = {
  position: { x: 20, y: 30 },
  size: { width: 1200, height: 800 },
  maximized: false,
  fullScreen: false,
};

/**
 * The arrays are shared by all tests, and the setup resets only the load count. The first test
 * compares them whole and so needs to run first; a later one that compares messages empties them
 * itself.
 */
const opened: string[] = [];
const messages: string[] = [];
const places: WindowPlacement[] = [];
const shots: string[] = [];
let loads = 0;
let folder = '';
let options: Parameters<typeof openAppWindow>[0];
let window: AppWindow;
let push: PushEvent;

beforeEach(async () => {
  loads = 0;
  folder = mkdtempSync(join(tmpdir(), 'kestrune-window-'));
  const pageFolder = join(folder, 'page');
  mkdirSync(pageFolder);
  writeFileSync(join(pageFolder, 'index.html'), PAGE);
  writeFileSync(join(folder, 'secret.html'), 'secret');
  let isOpen = () => {};
  // Resolved only after openAppWindow has returned, so an opening that waited for the image would
  // hang the setup.
  const opening = new Promise<void>((resolve) => {
    isOpen = resolve;
  });
  options = {
    executables: browserPaths(),
    profileFolder: join(folder, 'browser'),
    pageFiles: builtPages(pageFolder),
    headless: true,
    spellCheck: true,
    placement: PLACEMENT,
    minimumSize: { width: 1024, height: 640 },
    schemes: new Map([
      [
        'kestrune-shot',
        async (address) => {
          // Events can be told while the page still loads.
          await push('early', '1');
          shots.push(address.pathname);
          // As from a slow drive: the window doesn't wait for it.
          await opening;
          return null;
        },
      ],
    ]),
    openLink: (url) => void opened.push(url),
    // Gives back its first argument; any other channel is refused, which the page sees as status
    // 500.
    request: async (channel, text) => {
      if (channel !== 'echo') return { ok: false, text: encode('refused') };
      return { ok: true, text: encode(decodeArguments(text)[0]) };
    },
    message: (text) => void messages.push(text),
    pageLoads: () => {
      loads += 1;
    },
    placed: (placement) => void places.push(placement),
    // Has to be called before the page asks for its image, because the scheme reader above uses
    // push by then.
    reachable: (way) => {
      push = way;
    },
  };
  window = await openAppWindow(options);
  isOpen();
});
afterEach(async () => {
  // Some tests have closed the window already, so close must also return for one that is gone.
  await window.close();
  vi.restoreAllMocks();
  // Removal is tried again on errors such as EBUSY or ENOTEMPTY, with a wait that grows by 100 ms
  // each time.
  rmSync(folder, { recursive: true, force: true, maxRetries: 5, retryDelay: 100 });
});

it('shows the page and nothing but the page, and hears its last words', async () => {
  const { page } = window;
  expect(await page.title()).toBe('Test');
  await expect.poll(() => shots).toContain('/one.png');

  for (const link of ['#web', '#blank', '#file', '#mail']) await page.click(link);
  await page.evaluate(() => void globalThis.open('https://example.com/opened'));
  await page.evaluate(() => location.assign('https://example.com/assigned'));
  // The file link is missing here: it is neither handed to the system nor followed, as the
  // unchanged address of the page shows.
  const links = ['web', 'blank', 'mail', 'opened', 'assigned'];
  await expect.poll(() => opened.map((link) => links.find((name) => link.includes(name)))).toEqual(links);
  expect(page.url()).toBe('https://kestrune.invalid/');
  expect(loads).toBe(1);

  const ask = (path: string, body: string) =>
    page.evaluate(
      async (address, text, packed) => {
        const answer = await fetch(address, { method: 'POST', body: text });
        // The header decides whether the body still has to be unpacked, so the caller gets plain
        // text either way.
        const whole = answer.headers.has(packed)
          ? new Response(answer.body?.pipeThrough(new DecompressionStream('gzip')))
          : answer;
        return { status: answer.status, text: await whole.text() };
      },
      path,
      body,
      PACKED_HEADER,
    );
  // 11 characters of 17 bytes in UTF-8, so 220,000 characters make 340,000 bytes. A wrong
  // encoding, or a text cut within a character, would show in the comparison.
  const long = 'Größe – 1€ '.repeat(20_000);
  expect(await ask('/bridge/echo', JSON.stringify([[long]]))).toEqual({ status: 200, text: JSON.stringify(long) });
  expect(await ask('/bridge/other', '[]')).toEqual({ status: 500, text: '"refused"' });
  // Decoded, the first address would lead out of the page folder to secret.html beside it. The
  // second is broken percent encoding, on which decodeURIComponent throws; it too must end as a
  // plain 404.
  for (const address of ['/..%2fsecret.html', '/%E0%A4%A']) {
    expect(await page.evaluate(async (path) => (await fetch(path)).status, address)).toBe(404);
  }

  // Plays the page's receiver and keeps the arguments of the latest push where the test can read
  // them.
  await page.evaluate((receiver) => {
    Object.assign(globalThis, { [receiver]: (...args: unknown[]) => Object.assign(globalThis, { pushed: args }) });
  }, PUSH_RECEIVER);
  // U+2028 is an ordinary character in JSON, but before ES2019 it ended a line in JavaScript
  // source, so it shows whether a push arrives unchanged.
  await push('news', '{"a":"\u2028"}');
  expect(await page.evaluate(() => Reflect.get(globalThis, 'pushed'))).toEqual(['news', '{"a":"\u2028"}']);

  // The message is sent only while the page goes away, so close may not resolve before it has
  // arrived.
  await page.evaluate((binding) => {
    addEventListener('pagehide', () => Reflect.get(globalThis, binding)('last words'));
  }, MESSAGE_BINDING);
  await window.close();
  expect(messages).toEqual(['last words']);
  expect(places.at(-1)).toEqual(PLACEMENT);
});

it('leaves the browser the keys that edit text, and none that open something of its own', async () => {
  // Presses Ctrl with each letter, first without and then with Shift, and returns the letters
  // whose event nobody cancelled: dispatchEvent gives false for a cancelled one. The result names
  // the Latin letter of the place, whatever was typed there.
  const leftOf = (alphabet: string) =>
    window.page.evaluate((typed) => {
      const press = (place: number, shiftKey: boolean) => {
        // The code names the place on the keyboard and the key what it types: place 2 is KeyC in
        // both runs, with a Latin letter in the first and a Cyrillic one in the second.
        const [letter = '', code] = [typed[place], `Key${String.fromCharCode(65 + place)}`];
        const key = shiftKey ? letter.toUpperCase() : letter;
        return dispatchEvent(new KeyboardEvent('keydown', { key, code, shiftKey, ctrlKey: true, cancelable: true }));
      };
      const letters = [...'abcdefghijklmnopqrstuvwxyz'];
      return [false, true].map((shift) => letters.filter((_, place) => press(place, shift)).join(''));
    }, alphabet);
  // These are select all, copy, paste, cut, redo and undo; with Shift, pasting as plain text and
  // redo.
  expect(await leftOf('abcdefghijklmnopqrstuvwxyz')).toEqual(['acvxyz', 'vz']);
  // The same places on a Russian layout. Comparing the typed letter alone with Latin ones would
  // fail here.
  expect(await leftOf('фисвуапршолдьтщзйкыегмцчня')).toEqual(['acvxyz', 'vz']);
});

it('leaves the browser neither its own keys nor its menu, which text fields alone have', async () => {
  const left = await window.page.evaluate(() => {
    const keys = [
      { key: 'F5' },
      { key: 'BrowserRefresh' },
      { key: 'F4', ctrlKey: true },
      { key: 'F4', altKey: true },
      { key: 'F10' },
      { key: 'F10', shiftKey: true },
      { key: 'F10', shiftKey: true, ctrlKey: true },
    ];
    const keysLeft = keys.filter((key) => dispatchEvent(new KeyboardEvent('keydown', { ...key, cancelable: true })));
    // Checkboxes and radio buttons are input elements too, so the tag alone can't decide who keeps
    // the menu.
    const types = ['text', 'search', 'checkbox', 'radio'];
    const menus = types.filter((type) => {
      const field = Object.assign(document.body.appendChild(document.createElement('input')), { type });
      return field.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true, cancelable: true }));
    });
    return { keysLeft, menus };
  });
  // Alt+F4 closes the window and Shift+F10 opens the menu from the keyboard, so both have to get
  // through; with Ctrl added, the latter is taken as well.
  expect(left).toEqual({
    keysLeft: [
      { key: 'F4', altKey: true },
      { key: 'F10', shiftKey: true },
    ],
    menus: ['text', 'search'],
  });
});

it('takes the event without a key that picking from a list sends', async () => {
  const faults = await window.page.evaluate(() => {
    const messages: string[] = [];
    // What a listener throws doesn't come out of dispatchEvent but reaches the window as an error
    // event, so it is collected there.
    addEventListener('error', ({ message }) => messages.push(message), { once: true });
    // A plain Event has no key, so a listener that calls a string method on it unchecked would
    // throw.
    dispatchEvent(new Event('keydown'));
    return messages;
  });
  expect(faults).toEqual([]);
});

it('zooms the whole page, and keeps the zoom', async () => {
  const { page } = window;
  const width = await page.evaluate(() => innerWidth);
  await page.evaluate(() => fetch('/bridge/host:set-zoom', { method: 'POST', body: '[[1.25]]' }));
  // Zoomed in, the same window holds fewer CSS pixels: a width of 1200 would become 960. One pixel
  // is left for rounding.
  await page.waitForFunction((before) => Math.abs(innerWidth - before / 1.25) <= 1, {}, width);

  const browser = page.browser();
  // The zoom has to last without any extension staying in the browser.
  await expect.poll(async () => (await browser.extensions()).size).toBe(0);

  // As the "Reset" in the browser's own zoom box does.
  const reset = join(folder, 'reset');
  cpSync(join(import.meta.dirname, 'zoomExtension'), reset, { recursive: true });
  const id = await browser.installExtension(reset);
  const extension = await browser.waitForTarget((target) => target.url().includes(id));
  const worker = await extension.worker();
  await worker?.evaluate('setZoom(0)');
  const zoom = 'chrome.tabs.query({}).then(([tab]) => chrome.tabs.getZoom(tab.id))';
  // The factor asked for through the bridge has to hold against the reset.
  await expect.poll(() => worker?.evaluate(zoom)).toBe(1.25);
});

it('hears the last words of a page that is loaded anew once, and those of the next one too', async () => {
  const speakLast = (words: string) =>
    window.page.evaluate(
      (binding, text) => addEventListener('pagehide', () => Reflect.get(globalThis, binding)(text)),
      MESSAGE_BINDING,
      words,
    );
  await speakLast('old page');
  // Drops what earlier tests have left in the shared array.
  messages.length = 0;
  const heard: string[] = [];
  // The callback takes out whatever has arrived by then, so the old page's words must be in before
  // it runs. As splice empties the array, words that came a second time would turn up in the last
  // comparison.
  await window.reload(() => heard.push(...messages.splice(0)));
  expect(heard).toEqual(['old page']);
  // The listener went with the old document, so the new page needs one of its own.
  await speakLast('new page');
  await window.close();
  expect(messages).toEqual(['new page']);
});

it('loads the page anew after a crash', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // A crashed page may never answer the command, so it isn't awaited and its failure is dropped.
  window.session.send('Page.crash').catch(() => {});
  // Waits for the logged crash first: the title alone would also match the page that hasn't
  // crashed yet.
  await expect.poll(() => console.error).toHaveBeenCalled();
  await expect.poll(() => window.page.title()).toBe('Test');
  expect(loads).toBe(2);
});

it.each([
  { name: 'logs that the browser has died', end: () => process.kill(window.processId ?? 0, 'SIGKILL'), lines: 1 },
  { name: 'logs nothing when the window was closed', end: () => window.close(), lines: 0 },
])('$name', async ({ end, lines }) => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  await end();
  // Resolves in both cases; only the log tells a browser that died from a window that was closed.
  await window.closed;
  expect(log.mock.calls).toHaveLength(lines);
});

it('closes also when it is asked to while the next page takes the place of the shown one', async () => {
  await window.page.evaluate(() => {
    addEventListener('pagehide', () => {
      // Keeps the old page busy for half a second, so that the close below falls into the change
      // of pages.
      for (const end = Date.now() + 500; Date.now() < end; );
    });
  });
  await window.session.send('Network.enable');
  const answered = new Promise((resolve) => window.session.once('Network.responseReceived', resolve));
  window.page.reload().catch(() => {});
  // With the response here, the next page is ready to take over and the old one runs its pagehide
  // listener; 100 ms later is still within its 500.
  await answered;
  // The old page is at its last work by now.
  await pause(100);
  // The test passes if this resolves at all.
  await window.close();
});

it.skipIf(process.platform === 'win32')('tells of a window that is closed while its page still loads', async () => {
  const [real] = browserPaths();
  const [browser, processId] = [join(folder, 'chromium'), join(folder, 'process')];
  // The script notes its process number and then becomes the browser through exec, which keeps the
  // number, so the signal below reaches the browser itself.
  writeFileSync(browser, `#!/bin/sh\necho $$ > "${processId}"\nexec "${real}" "$@"\n`, { mode: 0o755 });
  const closed = openAppWindow({
    ...options,
    executables: [browser],
    profileFolder: join(folder, 'other'),
    // Called while the page is being loaded, so the browser is running by then and the script has
    // written its number.
    async pageFiles() {
      // The browser closes its windows and ends in peace.
      process.kill(Number(readFileSync(processId)), 'SIGTERM');
      return null;
    },
  });
  // The opening must fail with this error, not hang or return a window without a page.
  await expect(closed).rejects.toThrow(WindowClosed);
});

it.skipIf(process.platform === 'win32')('lets a browser end in peace while the program is busy', async () => {
  const [real] = browserPaths();
  // The started process is the shell, with the real browser as its child. The shell closes its own
  // descriptors 3 and 4, so these end together with the browser, while the shell stays for another
  // second.
  const browser = join(folder, 'chromium');
  // It can't be reached any more while it still writes into its profile.
  writeFileSync(browser, `#!/bin/sh\n"${real}" "$@" &\nexec 3<&- 4>&-\nwait\nsleep 1\n`, { mode: 0o755 });
  const { session, closed } = await openAppWindow({
    ...options,
    executables: [browser],
    profileFolder: join(folder, 'other'),
  });
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  session.send('Browser.close').catch(() => {});
  // Nothing ever wakes this wait, so it blocks the thread for the full 700 ms; whatever the
  // browser's end sets off meanwhile is handled only afterwards.
  Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 700);
  await closed;
  // A browser that was told to close hasn't died, however late the program hears of it.
  expect(log).not.toHaveBeenCalled();
});
