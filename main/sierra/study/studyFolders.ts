import { join } from 'node:path';
import type { Journal } from '../../store/database';
import { dataFolders } from '../dataFolders';

/** The companion study's folder inside a Data folder of Sierra Chart. */
export const STUDY_FOLDER_NAME = 'Kestrune';

/** Where the companion study of each known Sierra Chart install writes, whether the folder exists or not. */
export function studyFolders(journal: Journal): string[] {
  return dataFolders(journal).map((folder) => join(folder, STUDY_FOLDER_NAME));
}
