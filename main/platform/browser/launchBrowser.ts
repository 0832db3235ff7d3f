import { setTimeout as wait } from 'node:timers/promises';
import puppeteer, { type Browser, type Page, TimeoutError } from 'puppeteer-core';
import type { WindowPlacement } from '../host';
import { EXIT_CODES, StartError } from '../startError';
import { WindowClosed, wasClosed } from '../windowClosed';
import { leavePlaceToBrowser, skipGreeting } from './profile';

type LaunchOptions = {
  profileFolder: string;
  headless: boolean;
  placement?: WindowPlacement;
  /** How many milliseconds the browser may take to answer; 0 for as long as it needs. */
  protocolTimeout?: number;
};

export type LaunchedBrowser = {
  browser: Browser;
  /** The program's own page, still empty. The browser may have opened others, such as its greeting. */
  page: Page;
  executable: string;
  version: string;
};

/** The pages are made for it: in older browsers their menus open out of reach, or they show nothing at all. */
const OLDEST_VERSION = 131;

/**
 * The window before the page has drawn anything. Until a page has told its title, the browser calls the window by the
 * address up to its question mark.
 */
const EMPTY_PAGE = new URL('data:text/html,?<title>Kestrune</title><body bgcolor=0b0e14 text=0b0e14>').href;

/**
 * Moments before each try. The first process after an update of the browser starts the new version, which can't be
 * reached and ends soon, and ends itself.
 */
const TRIES_MS = [0, 1000, 5000];
/** A browser in which a company forbids this kind of use never answers; a busy PC takes half a minute to start one. */
const SILENT_MS = 60_000;
/** How much later than the first page the program's own one may come. */
const OWN_PAGE_MS = 5000;

/**
 * Starts an installed browser as one frame without tabs or address bar, reached over a private pipe: the first one of
 * the list that can be used. Fails with `WindowClosed` when the trader closes the window meanwhile.
 */
export async function launchBrowser(executables: readonly string[], options: LaunchOptions): Promise<LaunchedBrowser> {
  let cause: unknown;
  let tooOld: StartError | undefined;
  for (const executable of executables) {
    for (const moment of TRIES_MS) {
      // The first one starts at once: what the program does next goes on beside it.
      if (moment > 0) await wait(moment);
      const silent = new AbortController();
      const limit = setTimeout(() => silent.abort(), SILENT_MS);
      try {
        return { ...(await start(executable, silent.signal, options)), executable };
      } catch (error) {
        if (error instanceof WindowClosed) throw error;
        console.warn(`${executable} didn't start`, error);
        cause = error;
        if (error instanceof StartError) {
          tooOld = error;
          break;
        }
      } finally {
        clearTimeout(limit);
      }
      if (silent.signal.aborted) break;
    }
  }
  const problem = `The browser that Kestrune needs doesn't start: ${executables.join(', ')}. ${ADVICE}`;
  throw tooOld ?? new StartError(problem, { cause });
}

const ADVICE =
  "Restart your PC. If that doesn't help, a virus scanner or your company's rules may forbid it: have Kestrune allowed there.";

async function start(executable: string, signal: AbortSignal, options: LaunchOptions) {
  const { profileFolder, headless, placement, protocolTimeout } = options;
  skipGreeting(profileFolder);
  if (placement?.position === null) leavePlaceToBrowser(profileFolder, EMPTY_PAGE, placement.size);
  // The driver waits for ever for a browser that ends before it is connected, or before it has shown a page.
  let hasEnded = () => {};
  const ended = new Promise<never>((_resolve, reject) => {
    hasEnded = () => reject(new Error('The browser has ended'));
  });
  const reached: { browser: Browser | null } = { browser: null };
  const reach = (browser: Browser) => {
    if (reached.browser !== null) return;
    reached.browser = browser;
    browser.once('disconnected', hasEnded);
    if (!browser.connected) hasEnded();
  };
  const launching = puppeteer.launch({
    executablePath: executable,
    userDataDir: profileFolder,
    headless,
    signal,
    pipe: true,
    protocolTimeout,
    defaultViewport: null,
    enableExtensions: true,
    // The driver would keep a record of every request of the page for as long as the window is open.
    networkEnabled: false,
    ignoreDefaultArgs: ['--enable-automation'],
    // The program closes its page first, so that the last notes are kept.
    handleSIGINT: false,
    handleSIGTERM: false,
    handleSIGHUP: false,
    waitForInitialPage: false,
    // Asked as soon as the driver hears of a page, while it still connects.
    targetFilter(target) {
      reach(target.browser());
      return true;
    },
    args: [`--app=${EMPTY_PAGE}`, ...QUIET, ...rootFlags(), ...placeFlags(placement), ...(headless ? [DISPLAY] : [])],
  });
  const opened = launching.then(async (browser) => {
    // The window may be closed before the driver has heard of any page.
    reach(browser);
    const [version, page] = await Promise.all([usableVersion(browser), findOwnPage(browser)]);
    return { browser, page, version };
  });
  try {
    return await Promise.race([opened, ended]);
  } catch (error) {
    const { browser } = reached;
    if (browser !== null) {
      // One that only greets its user goes on running, and one that starts its new version was never reached.
      const isRunning = error instanceof TimeoutError || error instanceof StartError;
      if (!isRunning && (await wasClosed(browser))) throw new WindowClosed();
      await browser.close();
    }
    throw error;
  }
}

async function usableVersion(browser: Browser): Promise<string> {
  const version = (await browser.version()).replace(/^.*\//, '');
  if (Number.parseInt(version, 10) < OLDEST_VERSION) {
    throw new StartError(
      `The browser on this PC, version ${version}, is too old to show Kestrune's window. Update Edge or Chrome to version ${OLDEST_VERSION} or later, then start Kestrune again.`,
      { exitCode: EXIT_CODES.browserTooOld },
    );
  }
  return version;
}

async function findOwnPage(browser: Browser): Promise<Page> {
  await browser.waitForTarget((one) => one.type() === 'page');
  const target = await browser.waitForTarget((one) => one.url() === EMPTY_PAGE, { timeout: OWN_PAGE_MS });
  const page = await target.page();
  if (page === null) throw new Error('The window has closed');
  // While the empty page still loads, its end could be taken for that of the real one. Waiting takes ten times as many
  // messages as asking, and mostly the page is there already.
  const isThere = await page.evaluate(isComplete).catch(() => false);
  if (!isThere) await page.waitForFunction(isComplete, { polling: 10 });
  return page;
}

function isComplete(): boolean {
  return location.protocol === 'data:' && document.readyState === 'complete';
}

// Besides what the driver switches off by itself.
const QUIET = [
  // Otherwise Edge's first process ends at once on some PCs and leaves the window to another.
  '--edge-skip-compat-layer-relaunch',
  '--no-default-browser-check',
  '--disable-background-mode',
  '--disable-component-update',
  '--hide-crash-restore-bubble',
  // What it says of its profile after a power cut, or after a newer browser, would stand over the window.
  '--noerrdialogs',
  // Edge's own menu beside every selected text.
  '--disable-features=msWebOOUI,msPdfOOUI',
  // Every request of the page is answered by the program: the browser itself has nothing to look for outside. Nobody
  // listens there; a flag that kept it from looking up names would put a warning across the window.
  '--proxy-server=127.0.0.1:9',
];

// Without a window, a browser takes its display for one of 800 × 600 and trims the page to it.
const DISPLAY = '--screen-info={1920x1080}';

// The browser refuses to run sandboxed as root; the second flag hides its bar about that.
function rootFlags(): string[] {
  return process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : [];
}

function placeFlags(placement: WindowPlacement | undefined): string[] {
  if (!placement?.position) return [];
  const { position, size } = placement;
  return [
    `--window-size=${Math.round(size.width)},${Math.round(size.height)}`,
    `--window-position=${Math.round(position.x)},${Math.round(position.y)}`,
  ];
}
