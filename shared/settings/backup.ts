import { isOneOf, isRecord, isText, isWholeNumber } from '../values/checks';

export const MAX_BACKUPS_KEPT = 99;

export type BackupSettings = {
  autoDaily: boolean;
  /** Null keeps backups in "Kestrune Backups" in the home folder. */
  folder: string | null;
  /** How many regular backups stay, and how many safety copies. */
  keep: number;
};

export const DEFAULT_BACKUP_SETTINGS: BackupSettings = { autoDaily: true, folder: null, keep: 1 };

export function isBackupSettings(value: unknown): value is BackupSettings {
  return (
    isRecord(value) &&
    typeof value.autoDaily === 'boolean' &&
    (value.folder === null || isText(value.folder, 999, 1)) &&
    isWholeNumber(value.keep, 1, MAX_BACKUPS_KEPT)
  );
}

const BACKUP_KINDS = ['manual', 'daily', 'before-restore', 'before-change'] as const;
export type BackupKind = (typeof BACKUP_KINDS)[number];

export function isBackupKind(value: unknown): value is BackupKind {
  return isOneOf(value, BACKUP_KINDS);
}

/** Made by the program itself before it replaces or changes much of the journal. */
export function isSafetyCopy(kind: BackupKind): boolean {
  return kind === 'before-restore' || kind === 'before-change';
}

export type BackupInfo = {
  name: string;
  kind: BackupKind;
  /** UTC instant in ISO form. */
  createdAt: string;
  trades: number;
  schemaVersion: number;
  sizeBytes: number;
  /** How many of the journal's screenshots it went without. */
  missingScreenshots: number;
};

/** The restore that put a backup in the journal's place: its moment, and that of the backup, as UTC instants. */
export type LastRestore = {
  at: string;
  backedUpAt: string;
  /** How many of the journal's screenshots it went without; earlier releases didn't tell. */
  missingScreenshots?: number;
};

export function isLastRestore(value: unknown): value is LastRestore {
  return (
    isRecord(value) &&
    isText(value.at) &&
    isText(value.backedUpAt) &&
    (value.missingScreenshots === undefined || isWholeNumber(value.missingScreenshots))
  );
}

export type BackupState = {
  settings: BackupSettings;
  /** The backup folder in use. */
  folder: string;
  /** False while a chosen folder isn't there. The usual one is made with the first backup. */
  found: boolean;
  /** Newest first. */
  backups: BackupInfo[];
  lastRestore: LastRestore | null;
  problem: string | null;
};

/** What is known of the journal that one without trades may have taken the place of. */
export type LostJournal = {
  /** The newest backup with trades that can be restored. */
  backup: Pick<BackupInfo, 'name' | 'createdAt' | 'trades'> | null;
  /** False while a chosen backup folder isn't there. */
  found: boolean;
  /** The name of the file that it is kept as, since it was damaged. */
  keptAs: string | null;
  /** What became of the latest restore or backup when it failed. */
  problem: string | null;
};

export const FOLDER_MISSING = 'The backup folder can’t be found. Is the drive connected?';

/** What kept a sound backup from the journal's place; the page may have been told already that all is well. */
export const RESTORE_PROBLEM =
  'The backup wasn’t restored, and the journal is as it was. Close programs that may use it and try again.';
