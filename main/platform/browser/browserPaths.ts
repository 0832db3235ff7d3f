import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The installed browsers that can show the window, the best first. */
export function browserPaths(environment = process.env, platform = process.platform): string[] {
  const places = platform === 'win32' ? windowsPlaces(environment) : unixPlaces(environment);
  return places.filter((place) => existsSync(place));
}

// Edge is part of Windows, so it comes first: it's the one that is always there and kept up to date.
const WINDOWS_BROWSERS = [
  ['Microsoft', 'Edge', 'Application', 'msedge.exe'],
  ['Google', 'Chrome', 'Application', 'chrome.exe'],
  ['Chromium', 'Application', 'chrome.exe'],
];

function windowsPlaces(environment: NodeJS.ProcessEnv): string[] {
  const roots = [environment['ProgramFiles(x86)'], environment.ProgramFiles, environment.LOCALAPPDATA];
  return WINDOWS_BROWSERS.flatMap((browser) =>
    roots.filter((root) => root !== undefined).map((root) => join(root, ...browser)),
  );
}

const UNIX_BROWSERS = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'microsoft-edge'];

function unixPlaces(environment: NodeJS.ProcessEnv): string[] {
  const folders = (environment.PATH ?? '').split(delimiter).filter((folder) => folder !== '');
  return UNIX_BROWSERS.flatMap((browser) => folders.map((folder) => join(folder, browser)));
}
