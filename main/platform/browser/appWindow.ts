import type { CDPSession, Page } from 'puppeteer-core';
import { decodeArguments, encode } from '../../../bridge/codec';
import { HOST_REQUESTS, MESSAGE_BINDING, PAGE_ORIGIN, PUSH_RECEIVER } from '../../../bridge/wire';
import { shortcutKey } from '../../../shared/values/shortcutKey';
import type { BridgeAnswer, WindowOptions } from '../host';
import { pause } from '../pause';
import { WindowClosed, wasClosed } from '../windowClosed';
import { droppedFilePath } from './droppedFile';
import { type LaunchedBrowser, launchBrowser } from './launchBrowser';
import type { PageFiles } from './pageFiles';
import { pageHabits } from './pageHabits';
import { answerPage, type SchemeReader } from './pageTraffic';
import { pageZoom } from './pageZoom';
import { followBounds, type WindowBounds } from './windowBounds';

type AppWindowOptions = WindowOptions & {
  /** The browsers that can show it, the best first. */
  executables: readonly string[];
  profileFolder: string;
  pageFiles: PageFiles;
  headless: boolean;
  spellCheck: boolean;
  schemes: ReadonlyMap<string, SchemeReader>;
  /** Given the web and mail links that the trader follows. */
  openLink(url: string): void;
  /** Given the way to tell the page of events, before it can listen: it must miss none once it does. */
  reachable(push: PushEvent): void;
};

export type PushEvent = (channel: string, text: string) => Promise<void>;

export type AppWindow = {
  page: Page;
  session: CDPSession;
  bounds: WindowBounds;
  /** The browser's process, which the system's tools know the window by. */
  processId: number | null;
  /** The browser that shows it. */
  executable: string;
  browserVersion: string;
  /** Resolves when the window and its browser are gone. */
  closed: Promise<void>;
  setSpellCheck(on: boolean): Promise<void>;
  /** Loads the page anew. `between` runs when the old one has sent its last notes, before the new one asks anything. */
  reload(between: () => void): Promise<void>;
  /** Closes the window as its close button does: the page gets to send its last notes. */
  close(): Promise<void>;
};

const BOUNDS_BINDING = 'kestruneBounds';
const LINK_BINDING = 'kestruneLink';

/** The page's last words wait in the pipe while the program is busy. A program that the browser started may hold it open. */
const HEARD_WITHIN_MS = 5000;

/** A slow PC may take minutes to load the page. */
const LOADED_WITHIN_MS = 5 * 60_000;

/** Fails with `WindowClosed` when the trader closes the window before it shows the page. */
export async function openAppWindow(options: AppWindowOptions): Promise<AppWindow> {
  const launched = await launchBrowser(options.executables, { ...options, protocolTimeout: LOADED_WITHIN_MS });
  try {
    return await showPage(launched, options);
  } catch (error) {
    throw (await wasClosed(launched.browser)) ? new WindowClosed() : error;
  }
}

async function showPage(launched: LaunchedBrowser, options: AppWindowOptions): Promise<AppWindow> {
  const { browser, page, executable, version } = launched;
  const isHeard = new Promise((resolve) => browser.once('disconnected', resolve));
  // It still writes into its profile after its last window has gone.
  const closed = new Promise<void>((resolve) => {
    browser.process()?.once('exit', (code, signal) => {
      if (code !== 0) console.error(`The browser ended unexpectedly: ${signal ?? `exit code ${code}`}`);
      void Promise.race([isHeard, pause(HEARD_WITHIN_MS)]).then(() => resolve());
    });
  });
  const [session, control] = await Promise.all([page.createCDPSession(), browser.target().createCDPSession()]);
  const [bounds] = await Promise.all([
    followBounds(session, options),
    keepToOnePage(control, session),
    page.evaluateOnNewDocument(`(${pageHabits})(${shortcutKey}, '${BOUNDS_BINDING}', '${LINK_BINDING}')`),
    // Nothing is allowed to the page, and nothing asks the trader.
    browser.defaultBrowserContext().overridePermissions(PAGE_ORIGIN, []),
  ]);
  const zoom = pageZoom(browser, session);
  page.once('close', () => {
    options.placed(bounds.current());
    // Without a display the browser outlives its last window. The driver's own way would kill one that is just ending.
    void control.send('Browser.close').catch(() => {});
  });
  const leave = (url: string) => {
    if (isSafeExternalUrl(url)) options.openLink(url);
  };
  await Promise.all([
    answerPage(session, { ...options, request, leave }),
    listenToPage(session, {
      [MESSAGE_BINDING]: options.message,
      [LINK_BINDING]: leave,
      // The window may close before it has been looked at; then the last known bounds hold.
      [BOUNDS_BINDING]: () => void Promise.all([bounds.refresh(), zoom.keep()]).catch(() => {}),
    }),
  ]);
  page.on('error', (error) => {
    console.error('The page ended unexpectedly and is loaded anew', error);
    void page.reload().catch(() => {});
  });

  async function request(channel: string, text: string, id?: string): Promise<BridgeAnswer> {
    const [argument] = channel.startsWith('host:') ? decodeArguments(text) : [];
    if (channel === HOST_REQUESTS.pathForFile) {
      return { ok: true, text: encode(await droppedFilePath(session, Number(argument))) };
    }
    if (channel === HOST_REQUESTS.setZoom) {
      await zoom.set(Number(argument));
      return { ok: true, text: '' };
    }
    return options.request(channel, text, id);
  }

  let spellCheck = options.spellCheck;
  const applySpellCheck = () =>
    run(session, `document.documentElement.spellcheck = ${spellCheck ? 'true' : 'false'}`).catch(() => {});
  page.on('domcontentloaded', () => void applySpellCheck());

  const push: PushEvent = async (channel, text) => {
    const call = `globalThis.${PUSH_RECEIVER}?.(${JSON.stringify(channel)}, ${JSON.stringify(text)})`;
    // A page that is loading anew asks for the current state itself.
    await run(session, call).catch(() => {});
  };
  options.reachable(push);

  // The trader can work from then on, also while pictures still come from a slow drive.
  await page.goto(`${PAGE_ORIGIN}/`, { waitUntil: 'domcontentloaded', timeout: LOADED_WITHIN_MS });
  // Otherwise Alt+Left leads back to the blank page that the window started with.
  await session.send('Page.resetNavigationHistory');

  return {
    page,
    session,
    bounds,
    processId: browser.process()?.pid ?? null,
    executable,
    browserVersion: version,
    closed,
    async setSpellCheck(on) {
      spellCheck = on;
      await applySpellCheck();
    },
    async reload(between) {
      // What a page sends while another takes its place gets lost, so it is told before; from then on nothing can be
      // typed. All of it fails when the window closes in the same moment.
      await run(session, FAREWELL).catch(() => {});
      await session.send('Runtime.removeBinding', { name: MESSAGE_BINDING }).catch(() => {});
      between();
      await page.reload().catch(() => {});
      await session.send('Runtime.addBinding', { name: MESSAGE_BINDING }).catch(() => {});
    },
    async close() {
      // It fails when the trader has closed the window in the same moment.
      const ask = () => page.close({ runBeforeUnload: true }).catch(() => {});
      // The browser forgets what it was asked when the next page is just taking the place of the shown one.
      page.on('domcontentloaded', ask);
      if (!page.isClosed()) await ask();
      await closed;
    },
  };
}

const FAREWELL = "document.documentElement.inert = true; dispatchEvent(new Event('pagehide'))";

async function run(session: CDPSession, expression: string): Promise<void> {
  await session.send('Runtime.evaluate', { expression });
}

/** Gives the page functions that it can still call while it closes. */
async function listenToPage(session: CDPSession, bindings: Record<string, (text: string) => void>): Promise<void> {
  session.on('Runtime.bindingCalled', ({ name, payload }) => bindings[name]?.(payload));
  const names = Object.keys(bindings);
  await Promise.all([
    session.send('Runtime.enable'),
    ...names.map((name) => session.send('Runtime.addBinding', { name })),
  ]);
}

/** The program has one window; whatever page the browser opens besides is closed. */
async function keepToOnePage(control: CDPSession, session: CDPSession): Promise<void> {
  const { targetInfo } = await session.send('Target.getTargetInfo');
  control.on('Target.targetCreated', ({ targetInfo: { type, targetId } }) => {
    if (type !== 'page' || targetId === targetInfo.targetId) return;
    control.send('Target.closeTarget', { targetId }).catch(() => {});
  });
  await control.send('Target.setDiscoverTargets', { discover: true });
}

const ALLOWED_PROTOCOLS: readonly string[] = ['https:', 'http:', 'mailto:'];

/** True for a link that may be handed to the system, which opens it in the default browser or mail program. */
function isSafeExternalUrl(url: string): boolean {
  return URL.canParse(url) && ALLOWED_PROTOCOLS.includes(new URL(url).protocol);
}
