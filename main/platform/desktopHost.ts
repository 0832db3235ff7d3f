import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'puppeteer-core';
import { packageVersion } from 'puppeteer-core/internal/util/version.js';
import { IPC_CHANNELS } from '../../bridge/channels';
import { encode } from '../../bridge/codec';
import { version } from '../../package.json';
import { type AppWindow, openAppWindow, type PushEvent } from './browser/appWindow';
import { browserPaths } from './browser/browserPaths';
import { chooseFiles } from './browser/chooseFiles';
import { readClipboardImage } from './browser/clipboardImage';
import { builtPages, servedPages } from './browser/pageFiles';
import type { SchemeReader } from './browser/pageTraffic';
import { printPdf } from './browser/print/printPdf';
import { lastBrowserVersion, prepareProfile } from './browser/profile';
import { inPlaceOrder, listScreens } from './browser/screens';
import { foldersOnly } from './foldersOnly';
import type { Host, Rectangle, SystemDialogs, SystemShell, WindowOptions, WindowPlacement } from './host';
import { insistentDialogs } from './insistentDialogs';
import { IS_INSTALLED } from './programBefore';
import { PACKAGED, PAGE_FOLDER } from './programFiles';
import { notePageOpening, quietPage } from './quietPage';
import { StartError } from './startError';
import { finishProgram } from './startProgram';
import { systemFolders } from './systemFolders';
import { systemTools } from './systemTools';
import { feedUpdateClient, type UpdateClient } from './updateClient';
import { readUpdateFeed } from './updateFeed';

export type DesktopHostOptions = {
  /** Another data folder than the trader's own. */
  dataFolder?: string;
  /** Shows no window; tests drive the page. */
  headless?: boolean;
  /** Stand-ins of tests for what would wait for a person or leave the program. */
  dialogs?: SystemDialogs;
  shell?: SystemShell;
};

/** The host as the start-up sees it: besides what every service may ask, it opens and closes the window. */
export type DesktopHost = Host & {
  /** Null without a feed to ask. */
  updateClient: UpdateClient | null;
  /** Name and version of what shows the window. */
  browser: { name: string; version: string };
  /** Version of what drives the browser. */
  driverVersion: string;
  openWindow(options: WindowOptions): Promise<OpenedWindow>;
  /** Restores the window when it is minimised, and brings it to the front. Fails while none is open. */
  showWindow(): Promise<void>;
  /** Loads the page anew. `between` runs when the old one has sent its last notes, before the new one asks anything. */
  reloadWindow(between: () => void): Promise<void>;
  /** Does nothing while no window is open. */
  push(channel: string, text: string): void;
  /** A window that is still to come closes as soon as it is open. */
  closeWindow(): Promise<void>;
};

export type OpenedWindow = {
  /** The page in it, for tests. */
  page: Page;
  /** What the task bars leave of each display, the main one's first, in the measure that windows are placed by. */
  workAreas(): Promise<Rectangle[]>;
  place(placement: WindowPlacement): Promise<void>;
  /** False from the moment in which it closes: what was asked of it then fails. */
  isOpen(): boolean;
  /** Resolves when the window and its browser are gone. */
  closed: Promise<void>;
};

const WINDOWS = process.platform === 'win32';

export function createDesktopHost(options: DesktopHostOptions = {}): DesktopHost {
  const { headless = false } = options;
  const executables = browserPaths();
  if (executables.length === 0) throw new StartError(NO_BROWSER);
  if (!headless && !hasDisplay()) throw new StartError(NO_DISPLAY);

  const folders = systemFolders(options.dataFolder);
  const profileFolder = join(folders.data, 'browser');
  const feed = readUpdateFeed();
  const pageServer = process.env.KESTRUNE_PAGE_SERVER;
  const schemes = new Map<string, SchemeReader>();
  const tools = systemTools(() => ({ processId: window?.processId ?? null, onTop }));
  const shell = foldersOnly(options.shell ?? tools.shell);
  const dialogs = insistentDialogs(
    options.dialogs ?? tools.dialogs,
    (asked) => chooseFiles(openWindow().session, asked),
    () => push(IPC_CHANNELS.dialogMissing, encode(null)),
  );
  let window: AppWindow | null = null;
  let opening: Promise<unknown> = Promise.resolve();
  let pushEvent: PushEvent | null = null;
  let isEnding = false;
  let onTop = false;
  let spellCheck = 'off';
  const pageOpened = notePageOpening();

  const openWindow = (): AppWindow => {
    if (window === null) throw new Error('No window is open.');
    return window;
  };

  const push = (channel: string, text: string) => void pushEvent?.(channel, text);

  async function forWindow(act: (processId: number) => Promise<void>): Promise<void> {
    const processId = window?.processId ?? null;
    if (processId !== null && !headless) await act(processId);
  }

  const keepOnTop = (next: boolean) => forWindow((processId) => tools.keepOnTop(processId, next));

  async function claimTaskBarButton(): Promise<void> {
    await quietPage();
    await forWindow(tools.claimTaskBarButton);
  }

  return {
    folders,
    version,
    packaged: PACKAGED,
    updateClient:
      feed === null
        ? null
        : feedUpdateClient({
            feed,
            version,
            folder: join(folders.data, 'update'),
            // It closes this program once it is ready, and starts the new one.
            replaceProgram: (installer) => finishProgram(installer, ['/S']),
          }),
    shell,
    dialogs,
    browser: {
      get name() {
        return /edge/i.test(window?.executable ?? executables[0] ?? '') ? 'Microsoft Edge' : 'Chromium';
      },
      get version() {
        return window?.browserVersion ?? lastBrowserVersion(profileFolder) ?? '?';
      },
    },
    driverVersion: packageVersion,
    readClipboardImage: () => readClipboardImage(openWindow().session),
    async displays() {
      const screens = await listScreens(openWindow().session);
      const pixels = await tools.displayPixels();
      const inPlace = inPlaceOrder(screens);
      return screens.map((screen) => {
        const { name, primary, bounds } = screen;
        return { name, primary, bounds: pixels[inPlace.indexOf(screen)] ?? bounds };
      });
    },
    async identifyDisplays() {
      const screens = await listScreens(openWindow().session);
      await tools.identifyDisplays(inPlaceOrder(screens).map((screen) => screens.indexOf(screen) + 1));
    },
    printPdf: (html) =>
      printPdf(html, { executables: window ? [window.executable] : executables, tempFolder: folders.temp, schemes }),
    isMonthFirst: tools.isMonthFirst,
    async setAlwaysOnTop(next) {
      if (next === onTop) return;
      await keepOnTop(next);
      onTop = next;
    },
    async setSpellCheck(language) {
      spellCheck = language;
      await window?.setSpellCheck(language !== 'off');
    },
    serveScheme: (scheme, read) => void schemes.set(scheme, read),

    async openWindow(windowOptions) {
      mkdirSync(folders.data, { recursive: true });
      prepareProfile(profileFolder, spellCheck);
      const opens = openAppWindow({
        ...windowOptions,
        executables,
        profileFolder,
        pageFiles: pageServer && !PACKAGED ? servedPages(pageServer) : builtPages(PAGE_FOLDER),
        headless,
        spellCheck: spellCheck !== 'off',
        schemes,
        reachable(push) {
          pushEvent = push;
        },
        openLink: (url) => void shell.openLink(url).catch((error) => console.error('Opening a link failed', error)),
      });
      opening = opens.catch(() => {});
      const opened = await opens;
      window = opened;
      pageOpened();
      void opened.closed.then(() => {
        window = null;
      });
      if (onTop) void keepOnTop(true).catch((error) => console.error('Keeping the window on top failed', error));
      if (IS_INSTALLED) {
        void claimTaskBarButton().catch((error) => console.error('Claiming the task bar button failed', error));
      }
      if (isEnding) void opened.close();
      return {
        page: opened.page,
        async workAreas() {
          const screens = await listScreens(opened.session);
          return screens.toSorted((a, b) => Number(b.primary) - Number(a.primary)).map(({ workArea }) => workArea);
        },
        place: opened.bounds.place,
        isOpen: () => !opened.session.detached,
        closed: opened.closed,
      };
    },
    async showWindow() {
      await openWindow().bounds.bringForward();
    },
    async reloadWindow(between) {
      // A page that is just opening has asked for some things already.
      await opening;
      if (window === null) between();
      else await window.reload(between);
    },
    push,
    async closeWindow() {
      isEnding = true;
      await window?.close();
    },
  };
}

const NO_BROWSER = WINDOWS
  ? 'Kestrune needs Microsoft Edge or Google Chrome to show its window, and found neither.'
  : 'Kestrune needs Chromium to show its window. Install the package "chromium".';
const NO_DISPLAY = 'Kestrune needs a display to show its window, and this session has none.';

function hasDisplay(): boolean {
  return WINDOWS || Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY);
}
