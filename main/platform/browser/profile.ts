import { mkdirSync, readFileSync, readlinkSync, rmSync, writeFileSync } from 'node:fs';
import { hostname } from 'node:os';
import { dirname, join } from 'node:path';
import { isRecord, type KeyedRecord } from '../../../shared/values/checks';
import type { WindowPlacement } from '../host';
import { readJsonRecord } from '../readJsonRecord';

/**
 * Writes what the browser reads from its profile when it starts: the language that typed text is checked in, that it
 * keeps nothing the trader types, and that its menu in text fields offers neither to search the web nor to print. Its
 * own memory of window places is dropped, since the program keeps that itself.
 */
export function prepareProfile(profileFolder: string, spellCheck: string): void {
  dropForeignLock(join(profileFolder, 'SingletonLock'));
  changeFile(join(profileFolder, 'Default', 'Preferences'), (preferences) => {
    set(preferences, ['spellcheck', 'dictionaries'], spellCheck === 'off' ? [] : [spellCheck]);
    set(preferences, ['browser', 'enable_spellchecking'], spellCheck !== 'off');
    set(preferences, ['browser', 'app_window_placement'], {});
    set(preferences, ['autofill', 'profile_enabled'], false);
    set(preferences, ['credentials_enable_service'], false);
    set(preferences, ['default_search_provider', 'context_menu_access_allowed'], false);
    set(preferences, ['printing', 'enabled'], false);
  });
}

/**
 * After a PC was renamed, its browser takes a lock left behind for that of another computer and refuses the profile.
 * Nobody else can use it: the data folder it lies in belongs to this copy of the program.
 */
function dropForeignLock(lock: string): void {
  try {
    // Computer and process, such as "desk-4711".
    if (readlinkSync(lock).replace(/-\d+$/, '') !== hostname()) rmSync(lock);
  } catch {
    // There is none, as ever on Windows.
  }
}

/**
 * Tells Edge that its user knows it: in a new profile it greets them otherwise, shows what is new after updates, signs
 * in with the Windows account and offers to sync.
 */
export function skipGreeting(profileFolder: string): void {
  changeFile(join(profileFolder, 'Local State'), (state) => {
    set(state, ['fre', 'has_user_seen_fre'], true);
    set(state, ['browser', 'last_whats_new_version'], 9999);
    const profiles = isRecord(state.profiles) ? state.profiles : {};
    state.profiles = { edge_implicitly_signed_in: [{ edge_account_type: 3, id: '' }], ...profiles };
  });
}

/**
 * Lets the browser find the place of a window that has none yet: only the open window can tell which displays there
 * are. What it remembers from another display, it trims to the one that is there.
 */
export function leavePlaceToBrowser(
  profileFolder: string,
  address: string,
  { width, height }: WindowPlacement['size'],
): void {
  const [left, top] = [10, 10];
  const place = { left, top, right: left + width, bottom: top + height, maximized: false };
  const otherDisplay = { work_area_left: 0, work_area_top: 0, work_area_right: 1, work_area_bottom: 1 };
  changeFile(join(profileFolder, 'Default', 'Preferences'), (preferences) => {
    const windowName = `_${new URL(address).pathname}`;
    set(preferences, ['browser', 'app_window_placement'], { [windowName]: { ...place, ...otherDisplay } });
  });
}

/** Whatever else the browser has written there stays. */
function changeFile(file: string, change: (stored: KeyedRecord) => void): void {
  const stored = readJsonRecord(file) ?? {};
  change(stored);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, JSON.stringify(stored));
}

function set(record: KeyedRecord, path: readonly string[], value: unknown): void {
  const [key = '', ...rest] = path;
  if (rest.length === 0) {
    record[key] = value;
    return;
  }
  const inner = record[key];
  const next = isRecord(inner) ? inner : {};
  record[key] = next;
  set(next, rest, value);
}

/** The browser's version as its profile remembers it from the last run; null before the first one. */
export function lastBrowserVersion(profileFolder: string): string | null {
  try {
    return readFileSync(join(profileFolder, 'Last Version'), 'utf8').trim() || null;
  } catch {
    return null;
  }
}
