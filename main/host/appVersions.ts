/*
 * Pairs each part that the program runs on with its version, in a fixed order, and joins such
 * pairs into one line of text.
 */
import { arch, release } from 'node:os';
import type { DesktopHost } from '../platform/desktopHost';

export type Versions = readonly (readonly [name: string, version: string])[];

export type VersionSource = { appVersions(): Versions };

/** What the program runs on, for the log and the diagnostic report. */
export function appVersions(host: Pick<DesktopHost, 'version' | 'packaged' | 'browser' | 'driverVersion'>): Versions {
  return [
    ['Kestrune', host.version],
    ['Puppeteer', host.driverVersion],
    [host.browser.name, host.browser.version],
    ['Node.js', process.versions.node],
    ['Windows', `${process.platform} ${release()} ${arch()}`],
    ['Packaged', host.packaged ? 'yes' : 'no (development)'],
  ];
}

export function versionLine(versions: Versions): string {
  // Node.js 20.1.0 and Packaged yes become "Node.js 20.1.0 · Packaged yes"; no pairs give an empty
  // string.
  return versions.map(([name, version]) => `${name} ${version}`).join(' · ');
}
