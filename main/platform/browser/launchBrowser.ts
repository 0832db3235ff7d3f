import puppeteer, { type Browser } from 'puppeteer-core';
import type { WindowPlacement } from '../host';
import { StartError } from '../startError';

type LaunchOptions = {
  executable: string;
  profileFolder: string;
  headless: boolean;
  placement?: WindowPlacement;
  /** How many milliseconds the browser may take to answer; 0 for as long as it needs. */
  protocolTimeout?: number;
};

/** The window before the page has drawn anything. */
const EMPTY_PAGE = 'data:text/html,<title>Kestrune</title><body bgcolor=0b0e14>';

/** Starts the installed browser as one frame without tabs or address bar, reached over a private pipe. */
export async function launchBrowser(options: LaunchOptions): Promise<Browser> {
  const { executable, profileFolder, headless, placement, protocolTimeout } = options;
  const launching = puppeteer.launch({
    executablePath: executable,
    userDataDir: profileFolder,
    headless,
    pipe: true,
    protocolTimeout,
    defaultViewport: null,
    enableExtensions: true,
    ignoreDefaultArgs: ['--enable-automation'],
    // The program closes its page first, so that the last notes are kept.
    handleSIGINT: false,
    handleSIGTERM: false,
    handleSIGHUP: false,
    args: [`--app=${EMPTY_PAGE}`, ...QUIET, ...rootFlags(), ...placeFlags(placement)],
  });
  return launching.catch((cause) => {
    throw new StartError(`The browser that Kestrune needs ended at once: ${executable}`, { cause });
  });
}

// Besides what the driver switches off by itself.
const QUIET = [
  // Otherwise Edge's first process ends at once on some PCs and leaves the window to another.
  '--edge-skip-compat-layer-relaunch',
  '--no-default-browser-check',
  '--disable-background-mode',
  '--disable-component-update',
  '--hide-crash-restore-bubble',
  // Every request of the page is answered by the program: the browser itself has nothing to look for outside.
  '--host-resolver-rules=MAP * ~NOTFOUND',
];

// The browser refuses to run sandboxed as root; the second flag hides its bar about that.
function rootFlags(): string[] {
  return process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : [];
}

function placeFlags(placement: WindowPlacement | undefined): string[] {
  if (placement === undefined) return [];
  const { position, size } = placement;
  const flags = [`--window-size=${Math.round(size.width)},${Math.round(size.height)}`];
  if (position !== null) flags.push(`--window-position=${Math.round(position.x)},${Math.round(position.y)}`);
  return flags;
}
