/**
 * What the rest of the back end may ask of the system around it: its window, dialogs, shell, clipboard and displays.
 * The program hands in the real one, the journeys of the tests a stand-in for the dialogs.
 */

export type FileFilter = { name: string; extensions: string[] };
export type OpenFileOptions = { title: string; defaultPath?: string; filters?: FileFilter[]; multiple?: boolean };
export type OpenFolderOptions = { title: string; defaultPath?: string; canCreate?: boolean };
export type SavePathOptions = { title: string; defaultPath?: string; filters?: FileFilter[] };

/** The system's own dialogs; null and the empty list mean that the trader closed the dialog. */
export type SystemDialogs = {
  openFiles(options: OpenFileOptions): Promise<string[]>;
  openFolder(options: OpenFolderOptions): Promise<string | null>;
  savePath(options: SavePathOptions): Promise<string | null>;
};

export type SystemShell = {
  /** Opens a web or mail link in the system's default program. */
  openLink(url: string): Promise<void>;
  openFolder(path: string): Promise<void>;
  openFile(path: string): Promise<void>;
  showInFolder(path: string): Promise<void>;
};

export type Rectangle = { x: number; y: number; width: number; height: number };
/** Its bounds are in screen pixels, as a program that captures the display counts them. */
type Display = { name: string; primary: boolean; bounds: Rectangle };

export type SystemFolders = {
  data: string;
  /** Where backups are kept unless the trader chooses another place. */
  backups: string;
  home: string;
  temp: string;
  downloads: string;
};

/** Where a window stands when it is neither maximised nor full screen, and which of the two it is. */
export type WindowPlacement = {
  /** Null leaves the place to the window system. */
  position: { x: number; y: number } | null;
  size: { width: number; height: number };
  maximized: boolean;
  fullScreen: boolean;
};

export type ServedFile = { type: string; bytes: Uint8Array };

export type Host = {
  folders: SystemFolders;
  version: string;
  packaged: boolean;
  dialogs: SystemDialogs;
  shell: SystemShell;
  /** The picture in the clipboard as a PNG file's bytes, or null when it holds none. */
  readClipboardImage(): Promise<Uint8Array | null>;
  /** In the system's order. */
  displays(): Promise<Display[]>;
  /** Shows each display's number on it for a moment. */
  identifyDisplays(): Promise<void>;
  /** Prints a report page to the bytes of a PDF file. */
  printPdf(html: string): Promise<Uint8Array>;
  /** Whether the system's short dates begin with the month. */
  isMonthFirst(): Promise<boolean>;
  setAlwaysOnTop(onTop: boolean): Promise<void>;
  /** "off" or a language tag; another language is taken up at the next start. */
  setSpellCheck(language: string): Promise<void>;
  /** Answers the page's requests for addresses of a scheme of our own; null when there is no such file. */
  serveScheme(scheme: string, read: (address: URL) => Promise<ServedFile | null>): void;
};

/** An encoded value, or one whose text is packed already. */
export type BridgeAnswer = { ok: boolean; text: string; packed?: Uint8Array };

export type WindowOptions = {
  placement: WindowPlacement;
  minimumSize: { width: number; height: number };
  /** Answers a request of the page; both texts are encoded values. It may come again as a message, with the same id. */
  request(channel: string, text: string, id?: string): Promise<BridgeAnswer>;
  /** Takes a message that the page wants no answer to; it may come while the page closes. */
  message(text: string): void;
  /** Told when the page begins to load, before any of its requests. */
  pageLoads(): void;
  /** Told when the window closes and when it enters or leaves full screen. */
  placed(placement: WindowPlacement): void;
};
