import { existsSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { SCREENSHOTS_FOLDER_GONE } from '../../shared/settings/media';
import { readFolderNote, writeFolderNote } from '../platform/folderNote';
import { enterFolder } from './folderUsers';

const CONFIG = 'media-folder.json';

let dataFolder = '';
let chosen: string | null = null;

/** Takes up the screenshots folder that the trader chose, before anything works with screenshots. */
export function loadMediaFolder(applicationData: string): void {
  dataFolder = applicationData;
  chosen = readFolderNote(join(applicationData, CONFIG));
  if (chosen === null) return;
  if (existsSync(chosen)) enterFolder(chosen, dataFolder);
  else console.warn(`The screenshots folder can't be found: ${chosen}`);
}

export function applicationDataFolder(): string {
  return dataFolder;
}

export function defaultScreenshotsFolder(): string {
  return join(dataFolder, 'screenshots');
}

/** The folder that every screenshot file is kept in. */
export function screenshotsFolder(): string {
  return chosen ?? defaultScreenshotsFolder();
}

/**
 * The screenshots folder, for a new picture. Only the default one is made when it is missing. A chosen one lies on a
 * drive that isn't there at the moment: what is put into another of its name is missing when the drive is back.
 */
export function folderForPictures(): string {
  const folder = screenshotsFolder();
  if (chosen === null) mkdirSync(folder, { recursive: true });
  else if (existsSync(folder)) enterFolder(folder, dataFolder);
  else throw new Error(SCREENSHOTS_FOLDER_GONE);
  return folder;
}

/** Keeps another choice of the folder; null for the default. A failure leaves the old one in force. */
export function saveMediaFolder(folder: string | null): void {
  writeFolderNote(join(dataFolder, CONFIG), folder);
  chosen = folder;
  if (folder !== null) enterFolder(folder, dataFolder);
}
