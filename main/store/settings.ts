import { win32 } from 'node:path';
import { type AccountLogos, readAccountLogos } from '../../shared/accounts/accountLogos';
import {
  type CommissionSettings,
  DEFAULT_COMMISSION_SETTINGS,
  isCommissionSettings,
} from '../../shared/accounts/commissions';
import { type Goal, readGoals } from '../../shared/goals/goals';
import { type PropPreset, readPropPresets } from '../../shared/prop/propPresets';
import { type AutoImportSettings, DEFAULT_AUTO_IMPORT, isAutoImportSettings } from '../../shared/settings/autoImport';
import {
  type BackupSettings,
  DEFAULT_BACKUP_SETTINGS,
  isBackupSettings,
  isLastRestore,
  type LastRestore,
} from '../../shared/settings/backup';
import { MAX_DASHBOARD_NOTES } from '../../shared/settings/dashboardNotes';
import {
  type BinLook,
  DEFAULT_RETENTION,
  isBinLook,
  isRetention,
  type RetentionSettings,
} from '../../shared/settings/retention';
import { DEFAULT_SHOT_SETTINGS, isShotSettings, type ShotSettings } from '../../shared/settings/study';
import { DEFAULT_WINDOW_SETTINGS, isWindowSettings, type WindowSettings } from '../../shared/settings/windowSettings';
import { DAY_CHOICES, isSameStart, recommendedDay } from '../../shared/time/dayChoices';
import { DEFAULT_TRADING_DAY, isTradingDaySettings, type TradingDaySettings } from '../../shared/time/tradingDay';
import { PC_ZONE } from '../../shared/time/zoneTime';
import {
  DEFAULT_EXCURSION_SETTINGS,
  DEFAULT_POST_EXIT_SETTINGS,
  type ExcursionSettings,
  isExcursionSettings,
  isPostExitSettings,
  type PostExitSettings,
} from '../../shared/trades/excursions';
import { DEFAULT_RISK_SETTINGS, isRiskSettings, type RiskSettings } from '../../shared/trades/risk';
import { DEFAULT_SYMBOL_GROUPING, isSymbolGrouping, type SymbolGrouping } from '../../shared/trades/symbolGrouping';
import { isListOf, isRecord, isText } from '../../shared/values/checks';
import { parseJson } from '../../shared/values/parseJson';
import type { Journal } from './database';
import { hasTrades } from './trades/hasTrades';

type SettingKey =
  | 'accountLogos'
  | 'autoImport'
  | 'backup'
  | 'binLook'
  | 'commissions'
  | 'dashboardNotes'
  | 'deletedTrades'
  | 'excursions'
  | 'goals'
  | 'journalId'
  | 'knownBackups'
  | 'lastRestore'
  | 'postExit'
  | 'propPresets'
  | 'propReports'
  | 'retention'
  | 'risk'
  | 'screenshots'
  | 'sessions'
  | 'setup'
  | 'studySync'
  | 'symbols'
  | 'tradingDay'
  | 'window';

/** The stored value as it is, or undefined when there is none that can be read. */
export function readSetting(journal: Journal, key: SettingKey): unknown {
  const text = journal.prepare<[string], string>('SELECT value FROM app_settings WHERE key = ?').pluck().get(key);
  return text === undefined ? undefined : parseJson(text);
}

let writes = 0;

/** Grows with every setting that is stored: long work sees at no cost whether it must read its settings again. */
export function settingWrites(): number {
  return writes;
}

/** Stores the value unchecked: a getter answers its default for anything that doesn't fit. */
export function writeSetting(journal: Journal, key: SettingKey, value: unknown): void {
  writes += 1;
  journal
    .prepare(
      'INSERT INTO app_settings (key, value) VALUES (?, ?) ON CONFLICT (key) DO UPDATE SET value = excluded.value',
    )
    .run(key, JSON.stringify(value));
}

type Getter<T> = (journal: Journal) => T;
type Setter<T> = (journal: Journal, value: T) => void;
type Check<T> = (value: unknown) => value is T;

function getter<T>(key: SettingKey, isValid: Check<T>, fallback: T): Getter<T> {
  return (journal) => {
    const stored = readSetting(journal, key);
    return isValid(stored) ? stored : fallback;
  };
}

/** A record stored before a field existed gains that field from `missing`, and keeps the rest of what was chosen. */
function mergedGetter<T>(key: SettingKey, isValid: Check<T>, fallback: T, missing: T = fallback): Getter<T> {
  return (journal) => {
    const stored = readSetting(journal, key);
    const whole = isRecord(stored) ? { ...missing, ...stored } : stored;
    return isValid(whole) ? whole : fallback;
  };
}

function setter<T>(key: SettingKey): Setter<T> {
  return (journal, value) => writeSetting(journal, key, value);
}

function readFlag(journal: Journal, key: SettingKey, flag: string): unknown {
  const stored = readSetting(journal, key);
  return isRecord(stored) ? stored[flag] : undefined;
}

// How trades are read

export const getRiskSettings = mergedGetter('risk', isRiskSettings, DEFAULT_RISK_SETTINGS);
export const setRiskSettings = setter<RiskSettings>('risk');

// A record without a start zone dates from when trading days always followed New York time.
export const getTradingDay = mergedGetter<TradingDaySettings>('tradingDay', isTradingDaySettings, DEFAULT_TRADING_DAY, {
  ...DEFAULT_TRADING_DAY,
  startZone: 'market',
});
export const setTradingDay = setter<TradingDaySettings>('tradingDay');

export const getSymbolGrouping = getter('symbols', isSymbolGrouping, DEFAULT_SYMBOL_GROUPING);
export const setSymbolGrouping = setter<SymbolGrouping>('symbols');

export const getCommissionSettings = mergedGetter('commissions', isCommissionSettings, DEFAULT_COMMISSION_SETTINGS);
export const setCommissionSettings = setter<CommissionSettings>('commissions');

// Imports and Sierra Chart

export function getAutoImport(journal: Journal): AutoImportSettings {
  const stored = readSetting(journal, 'autoImport');
  if (isRecord(stored) && 'path' in stored && !('folder' in stored)) return followFolderOf(stored.path, stored.enabled);
  return readAutoImport(journal);
}
const readAutoImport = mergedGetter('autoImport', isAutoImportSettings, DEFAULT_AUTO_IMPORT);
export const setAutoImport = setter<AutoImportSettings>('autoImport');

/** The import once followed a single file; now it follows the folder that holds it. */
function followFolderOf(path: unknown, enabled: unknown): AutoImportSettings {
  const folder = typeof path === 'string' && path !== '' ? win32.dirname(path) : null;
  const settings = { ...DEFAULT_AUTO_IMPORT, enabled, folder };
  return isAutoImportSettings(settings) ? settings : DEFAULT_AUTO_IMPORT;
}

export function getStudySync(journal: Journal): { enabled: boolean } {
  return { enabled: readFlag(journal, 'studySync', 'enabled') !== false };
}
export function setStudySync(journal: Journal, enabled: boolean): void {
  writeSetting(journal, 'studySync', { enabled });
}

export const getShotSettings = mergedGetter('screenshots', isShotSettings, DEFAULT_SHOT_SETTINGS);
export const setShotSettings = setter<ShotSettings>('screenshots');

export const getExcursionSettings = mergedGetter('excursions', isExcursionSettings, DEFAULT_EXCURSION_SETTINGS);
export const setExcursionSettings = setter<ExcursionSettings>('excursions');

export const getPostExitSettings = getter('postExit', isPostExitSettings, DEFAULT_POST_EXIT_SETTINGS);
export const setPostExitSettings = setter<PostExitSettings>('postExit');

/** Whether importing a file brings back the trades of it that were deleted. */
export function getAllowReimport(journal: Journal): boolean {
  return readFlag(journal, 'deletedTrades', 'allowReimport') === true;
}
export function setAllowReimport(journal: Journal, allowReimport: boolean): void {
  writeSetting(journal, 'deletedTrades', { allowReimport });
}

// Accounts

/** Whether deleting a prop account keeps a report of its rules and trades. */
export function getKeepPropReports(journal: Journal): boolean {
  return readFlag(journal, 'propReports', 'keepAfterDelete') !== false;
}
export function setKeepPropReports(journal: Journal, keepAfterDelete: boolean): void {
  writeSetting(journal, 'propReports', { keepAfterDelete });
}

export function getPropPresets(journal: Journal): PropPreset[] {
  return readPropPresets(readSetting(journal, 'propPresets'));
}
export const setPropPresets = setter<PropPreset[]>('propPresets');

export function getAccountLogos(journal: Journal): AccountLogos {
  return readAccountLogos(readSetting(journal, 'accountLogos'));
}
/** Changes one account's logo, or removes it when null; answers the whole map. */
export function setAccountLogo(journal: Journal, account: string, logo: string | null): AccountLogos {
  const { [account]: _previous, ...others } = getAccountLogos(journal);
  const logos = logo === null ? others : { ...others, [account]: logo };
  writeSetting(journal, 'accountLogos', logos);
  return logos;
}

// The pages

export function getGoals(journal: Journal): Goal[] {
  return readGoals(readSetting(journal, 'goals'));
}
export const setGoals = setter<Goal[]>('goals');

export function getDashboardNotes(journal: Journal): string {
  const stored = readSetting(journal, 'dashboardNotes');
  return typeof stored === 'string' ? stored : '';
}
export function setDashboardNotes(journal: Journal, text: string): void {
  writeSetting(journal, 'dashboardNotes', text.slice(0, MAX_DASHBOARD_NOTES));
}

// The program itself

export const getWindowSettings = mergedGetter('window', isWindowSettings, DEFAULT_WINDOW_SETTINGS);
export const setWindowSettings = setter<WindowSettings>('window');

export const getBackupSettings = getter('backup', isBackupSettings, DEFAULT_BACKUP_SETTINGS);
export const setBackupSettings = setter<BackupSettings>('backup');

/** Tells the backups of this journal from those of others; null for a file that no start has yet made its journal. */
export function getJournalId(journal: Journal): string | null {
  const stored = readSetting(journal, 'journalId');
  return typeof stored === 'string' ? stored : null;
}
export const setJournalId = setter<string | null>('journalId');

/** The ids of the backups that were made of the journal until now, the latest first. */
export const getKnownBackups = getter<string[]>('knownBackups', (ids) => isListOf(ids, (id) => isText(id)), []);
export const setKnownBackups = setter<string[]>('knownBackups');

/** Null when the journal never was a backup. */
export const getLastRestore = getter<LastRestore | null>('lastRestore', isLastRestore, null);
export const setLastRestore = setter<LastRestore>('lastRestore');

export const getRetention = getter('retention', isRetention, DEFAULT_RETENTION);
export const setRetention = setter<RetentionSettings>('retention');

export const getBinLook = getter<BinLook | null>('binLook', isBinLook, null);
export const setBinLook = setter<BinLook>('binLook');

/** A journal that holds trades, even deleted ones, needs no first-run setup. */
export function isSetupDone(journal: Journal): boolean {
  return isMarkedSetUp(journal) || hasTrades(journal);
}
/** Once there were trades, the journal is set up for good, also when all of them are removed. */
export function keepSetupDone(journal: Journal): void {
  if (!isMarkedSetUp(journal) && hasTrades(journal)) markSetupDone(journal);
}
function isMarkedSetUp(journal: Journal): boolean {
  return readFlag(journal, 'setup', 'done') === true;
}
/** Days are counted as the setup recommends from the first start on: it can be skipped, or never finished. */
export function beginTradingDay(journal: Journal, pcZone = PC_ZONE): void {
  const start = DAY_CHOICES[recommendedDay(pcZone)];
  // What would be so anyway is no choice yet: the PC's zone may still be corrected.
  if (isSameStart(start, DEFAULT_TRADING_DAY) || isSetupDone(journal)) return;
  if (readSetting(journal, 'tradingDay') === undefined) setTradingDay(journal, { ...DEFAULT_TRADING_DAY, ...start });
}
export function markSetupDone(journal: Journal, now = new Date()): void {
  writeSetting(journal, 'setup', { done: true, at: now.toISOString() });
}
