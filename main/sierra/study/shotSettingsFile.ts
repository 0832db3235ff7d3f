/*
 * Hands the trader's screenshot settings to the study as a small text file in the study folder of
 * each data folder. The text is made once from the journal, then the folders are handled side by
 * side, and a file is written only where its content differs.
 */
import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { ShotSettings } from '../../../shared/settings/study';
import { exists } from '../../platform/exists';
import type { Journal } from '../../store/database';
import { getShotSettings } from '../../store/settings';
import { dataFolders } from '../dataFolders';
import { inTurn } from '../files/inTurn';
import { isThere } from '../files/isThere';
import { holdsPriceFiles } from '../prices/holdsPriceFiles';
import { forgetFailure, logFailure } from './repeatedFailures';
import { STUDY_FOLDER_NAME } from './studyFolders';

const SETTINGS_FILE = 'screenshot-settings.txt';
const FAILED = 'Writing the screenshot settings for the study failed';

/** Brings the settings file of every study up to date, making the study folder where Sierra Chart keeps its prices. */
export async function writeAllShotSettings(journal: Journal): Promise<void> {
  const text = shotSettingsText(getShotSettings(journal));
  await Promise.all(
    dataFolders(journal).map(async (dataFolder) => {
      // Without this, the recursive `mkdir` further down could create a data folder that isn't
      // there.
      if (!(await isThere(dataFolder))) return;
      const folder = join(dataFolder, STUDY_FOLDER_NAME);
      await inTurn(folder, async () => {
        if ((await exists(folder)) || (await holdsPriceFiles(dataFolder))) await writeShotSettings(folder, text);
      });
    }),
  );
}

async function writeShotSettings(folder: string, text: string): Promise<void> {
  const path = join(folder, SETTINGS_FILE);
  try {
    // A file that already holds this text is left untouched; one that can't be read counts as a
    // failure and isn't overwritten.
    if (!(await exists(path)) || (await readFile(path, 'utf8')) !== text) {
      await mkdir(folder, { recursive: true });
      await writeFile(path, text);
    }
    forgetFailure(FAILED, folder);
  } catch (error) {
    // The error ends here, so a folder that can't be written doesn't make `Promise.all` reject for
    // the others.
    logFailure(FAILED, folder, error);
  }
}

function shotSettingsText(settings: ShotSettings): string {
  const lines = [
    '# Kestrune Trading Journal: automatic screenshot settings for the Kestrune Fillwire study.',
    '# Change them in Kestrune (Settings > System > Automatic screenshots); this file is rewritten.',
    'version=1',
    `trigger=${settings.trigger}`,
    `mode=${settings.mode}`,
    `entryDelay=${settings.entryDelay}`,
    `exitDelay=${settings.exitDelay}`,
    `scaleDelay=${settings.scaleDelay}`,
    ...settings.monitors.map(({ x, y, width, height }) => `monitor=${x},${y},${width},${height}`),
  ];
  // The last line gets its line break too. A monitor at 0,0 of 1920 by 1080 ends the text as
  // `monitor=0,0,1920,1080`; without monitors there is no such line.
  return lines.map((line) => `${line}\r\n`).join('');
}
