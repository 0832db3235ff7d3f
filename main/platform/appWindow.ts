import type { Browser, CDPSession, Page, Target } from 'puppeteer-core';
import { decodeArguments, encode } from '../../bridge/codec';
import { HOST_REQUESTS, MESSAGE_BINDING, PAGE_ORIGIN, PUSH_RECEIVER } from '../../bridge/wire';
import { droppedFilePath } from './droppedFile';
import type { BridgeAnswer, WindowOptions } from './host';
import { launchBrowser } from './launchBrowser';
import { isSafeExternalUrl } from './links';
import type { PageFiles } from './pageFiles';
import { pageHabits } from './pageHabits';
import { answerPage, type SchemeReader } from './pageTraffic';
import { pageZoom } from './pageZoom';
import { followBounds, type WindowBounds } from './windowBounds';

export type AppWindowOptions = WindowOptions & {
  executable: string;
  profileFolder: string;
  pageFiles: PageFiles;
  headless: boolean;
  spellCheck: boolean;
  schemes: ReadonlyMap<string, SchemeReader>;
  openLink(url: string): void;
};

export type AppWindow = {
  page: Page;
  session: CDPSession;
  bounds: WindowBounds;
  /** The browser's process, which the system's tools know the window by. */
  processId: number | null;
  browserVersion: string;
  /** Resolves when the window and its browser are gone. */
  closed: Promise<void>;
  push(channel: string, text: string): Promise<void>;
  setSpellCheck(on: boolean): Promise<void>;
  reload(): Promise<void>;
  /** Closes the window as its close button does: the page gets to send its last notes. */
  close(): Promise<void>;
};

const BOUNDS_BINDING = 'kestruneBounds';

export async function openAppWindow(options: AppWindowOptions): Promise<AppWindow> {
  const browser = await launchBrowser(options);
  // It still writes into its profile after its last window has gone.
  const closed = new Promise<void>((resolve) => browser.process()?.once('exit', () => resolve()));
  const page = (await browser.pages())[0] ?? (await browser.newPage());
  const session = await page.createCDPSession();
  keepToOnePage(browser, page, options.openLink);

  const bounds = await followBounds(session, options);
  const zoom = pageZoom(browser, session);
  page.once('close', () => {
    options.placed(bounds.current());
    // Without a display the browser outlives its last window.
    void browser.close().catch(() => {});
  });
  await answerPage(session, { ...options, request: (channel, text) => request(channel, text) });
  await listenToPage(session, options, bounds);
  await page.evaluateOnNewDocument(pageHabits, BOUNDS_BINDING);
  // Nothing is allowed to the page, and nothing asks the trader.
  await browser.defaultBrowserContext().overridePermissions(PAGE_ORIGIN, []);

  async function request(channel: string, text: string): Promise<BridgeAnswer> {
    const [argument] = channel.startsWith('host:') ? decodeArguments(text) : [];
    if (channel === HOST_REQUESTS.pathForFile) {
      return { ok: true, text: encode(await droppedFilePath(session, Number(argument))) };
    }
    if (channel === HOST_REQUESTS.setZoom) {
      await zoom.set(Number(argument));
      return { ok: true, text: '' };
    }
    return options.request(channel, text);
  }

  let spellCheck = options.spellCheck;
  const applySpellCheck = () =>
    run(session, `document.documentElement.spellcheck = ${spellCheck ? 'true' : 'false'}`).catch(() => {});
  page.on('domcontentloaded', () => void applySpellCheck());

  await page.goto(`${PAGE_ORIGIN}/`);
  // Otherwise Alt+Left leads back to the blank page that the window started with.
  await session.send('Page.resetNavigationHistory');

  return {
    page,
    session,
    bounds,
    processId: browser.process()?.pid ?? null,
    browserVersion: (await browser.version()).replace(/^.*\//, ''),
    closed,
    async push(channel, text) {
      const call = `globalThis.${PUSH_RECEIVER}?.(${JSON.stringify(channel)}, ${JSON.stringify(text)})`;
      // A page that is loading anew asks for the current state itself.
      await run(session, call).catch(() => {});
    },
    async setSpellCheck(on) {
      spellCheck = on;
      await applySpellCheck();
    },
    async reload() {
      await page.reload();
    },
    async close() {
      if (!page.isClosed()) await page.close({ runBeforeUnload: true });
      await closed;
    },
  };
}

async function run(session: CDPSession, expression: string): Promise<void> {
  await session.send('Runtime.evaluate', { expression });
}

async function listenToPage(session: CDPSession, options: WindowOptions, bounds: WindowBounds): Promise<void> {
  session.on('Runtime.bindingCalled', ({ name, payload }) => {
    if (name === MESSAGE_BINDING) options.message(payload);
    // The window may close before it has been looked at; then the last known bounds hold.
    else if (name === BOUNDS_BINDING) bounds.refresh().catch(() => {});
  });
  await session.send('Runtime.enable');
  await session.send('Runtime.addBinding', { name: MESSAGE_BINDING });
  await session.send('Runtime.addBinding', { name: BOUNDS_BINDING });
}

/** The page has one window; whatever it or the browser opens besides is closed, and a link goes to the system. */
function keepToOnePage(browser: Browser, page: Page, openLink: (url: string) => void): void {
  browser.on('targetcreated', (target: Target) => {
    if (target.type() !== 'page' || target === page.target()) return;
    if (isSafeExternalUrl(target.url())) openLink(target.url());
    void target
      .page()
      .then((other) => other?.close())
      .catch(() => {});
  });
}
