import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type BackupKind, isBackupKind } from '../../../shared/settings/backup';
import { isListOf, isRecord, isText, isWholeNumber } from '../../../shared/values/checks';
import { parseJson } from '../../../shared/values/parseJson';
import { whenFree } from '../../platform/fileSteps';

export const MANIFEST = 'backup.json';

/** What a backup tells of itself in its "backup.json". */
export type BackupManifest = {
  app: 'Kestrune';
  kind: BackupKind;
  createdAt: string;
  schemaVersion: number;
  trades: number;
  /** The id of the journal that was backed up; null for one that began before journals had ids. */
  journal: string | null;
  /**
   * What the journal knows the backup by; null in one from before a restore, whose work the trader gave up knowingly, and
   * in those of earlier releases.
   */
  id: string | null;
  /** Of all other files in the backup; null in backups that don't tell. */
  sizeBytes: number | null;
  /** Those of the journal's screenshots that it went without, since their files were missing. */
  missingScreenshots: string[];
};

/** Whether a backup may have one of these screenshots, as far as it tells: to look at all that it has takes long. */
export function mayHave({ missingScreenshots }: BackupManifest, names: readonly string[]): boolean {
  const missing = new Set(missingScreenshots);
  return names.some((name) => !missing.has(name));
}

/** A virus scanner is done with so small a file in a moment, and others that can't be read may lie here in numbers. */
const SCANNED_WITHIN_MS = 200;

export async function readManifest(folder: string): Promise<BackupManifest | null> {
  const read = () => readFile(join(folder, MANIFEST), 'utf8');
  const stored = parseJson(await whenFree(read, SCANNED_WITHIN_MS).catch(() => ''));
  if (!isRecord(stored) || stored.app !== 'Kestrune') return null;
  const { kind, createdAt, schemaVersion, trades, journal, id, sizeBytes, missingScreenshots } = stored;
  if (!isBackupKind(kind) || typeof createdAt !== 'string') return null;
  if (!isWholeNumber(schemaVersion) || !isWholeNumber(trades)) return null;
  return {
    app: 'Kestrune',
    kind,
    createdAt,
    schemaVersion,
    trades,
    journal: isText(journal) ? journal : null,
    id: isText(id) ? id : null,
    sizeBytes: isWholeNumber(sizeBytes) ? sizeBytes : null,
    missingScreenshots: isListOf(missingScreenshots, (name) => isText(name)) ? missingScreenshots : [],
  };
}
