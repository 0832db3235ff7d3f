import { win32 } from 'node:path';
import { type AccountLogos, readAccountLogos } from '../../shared/accountLogos';
import { type AutoImportSettings, DEFAULT_AUTO_IMPORT, isAutoImportSettings } from '../../shared/autoImport';
import { type BackupSettings, DEFAULT_BACKUP_SETTINGS, isBackupSettings } from '../../shared/backup';
import { isRecord } from '../../shared/checks';
import {
  type CommissionSettings,
  DEFAULT_COMMISSION_SETTINGS,
  isCommissionSettings,
} from '../../shared/commissions';
import {
  DEFAULT_EXCURSION_SETTINGS,
  DEFAULT_POST_EXIT_SETTINGS,
  type ExcursionSettings,
  isExcursionSettings,
  isPostExitSettings,
  type PostExitSettings,
} from '../../shared/excursions';
import { type Goal, readGoals } from '../../shared/goals';
import { type PropPreset, readPropPresets } from '../../shared/propPresets';
import { DEFAULT_RETENTION, isRetention, type RetentionSettings } from '../../shared/retention';
import { DEFAULT_RISK_SETTINGS, isRiskSettings, type RiskSettings } from '../../shared/risk';
import { isSessions, localDefaultSessions, type SessionTime } from '../../shared/sessionTimes';
import { DEFAULT_SHOT_SETTINGS, isShotSettings, type ShotSettings } from '../../shared/study';
import { DEFAULT_SYMBOL_GROUPING, isSymbolGrouping, type SymbolGrouping } from '../../shared/symbolGrouping';
import { DEFAULT_TRADING_DAY, isTradingDaySettings, type TradingDaySettings } from '../../shared/tradingDay';
import { DEFAULT_WINDOW_SETTINGS, isWindowSettings, type WindowSettings } from '../../shared/windowSettings';
import type { Journal } from './database';

type SettingKey =
  | 'accountLogos'
  | 'autoImport'
  | 'backup'
  | 'commissions'
  | 'dashboardNotes'
  | 'deletedTrades'
  | 'excursions'
  | 'goals'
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
  if (text === undefined) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Stores the value unchecked: a getter answers its default for anything that doesn't fit. */
export function writeSetting(journal: Journal, key: SettingKey, value: unknown): void {
  journal
    .prepare('INSERT INTO app_settings (key, value) VALUES (?, ?) ON CONFLICT (key) DO UPDATE SET value = excluded.value')
    .run(key, JSON.stringify(value));
}
