import { writeFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import type { ExportOutcome, SavedFile } from '../../../bridge/operations';
import { localDay } from '../../../shared/time/days';
import type { SavePathOptions } from '../../platform/host';
import type { Services } from '../services';
import { type ExportText, makeText } from './exportText';

/** Most often a spreadsheet or viewer holds the file. */
export const MAY_BE_OPEN = 'The file could not be saved. Check that it is not open in another program.';

type ExportFile = {
  /** Of the dialog that asks where to save. */
  title: string;
  /** Comes before the day in the name that is proposed. */
  name: string;
  extension: string;
  /** The kind of file, as the dialog calls it. */
  type: string;
  /** What the log and the trader read when it can't be written. */
  failure: { log: string; message: string };
  /** Asks in place of the system's dialog. */
  ask?: (options: SavePathOptions) => Promise<string | null>;
};

/** Asks the trader where to save, makes the file's text and, once all of it is there, writes it. */
export async function saveExport(
  { host }: Pick<Services, 'host'>,
  { title, name, extension, type, failure, ask }: ExportFile,
  make: () => ExportText,
): Promise<ExportOutcome<SavedFile>> {
  const options: SavePathOptions = {
    title,
    defaultPath: join(host.folders.downloads, `${name}${localDay(new Date())}.${extension}`),
    filters: [{ name: type, extensions: [extension] }],
  };
  const path = await (ask ? ask(options) : host.dialogs.savePath(options));
  if (!path) return { status: 'cancelled' };

  const { pieces, count } = await makeText(make());
  try {
    await writeFile(path, pieces);
  } catch (error) {
    console.error(failure.log, error);
    return { status: 'failed', message: failure.message };
  }
  return { status: 'saved', fileName: basename(path), count };
}
