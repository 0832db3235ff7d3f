import type { KeyedRecord } from '../../../shared/values/checks';
import { type Journal, SCHEMA_VERSION } from '../../store/database';
import {
  getAutoImport,
  getBackupSettings,
  getCommissionSettings,
  getRetention,
  getWindowSettings,
} from '../../store/settings';
import { listTagGroups } from '../../store/tagLists';
import { listTrades } from '../../store/trades';
import type { Versions } from '../appVersions';
import { tradesToCsv } from './tradesToCsv';

type DiagnosticInput = {
  versions: Versions;
  screenPrefs: KeyedRecord;
  log: readonly string[];
  homeFolder: string;
  userName: string;
  includeTrades: boolean;
  now: Date;
};

/** The text that the trader can send for support; it names neither the trader's folders nor the accounts. */
export function diagnosticReport(journal: Journal, input: DiagnosticInput): string {
  const lines = [
    'Kestrune diagnostic report',
    `Created ${input.now.toISOString()}`,
    '',
    '== Versions ==',
    ...input.versions.map(([name, version]) => `${name}: ${version}`),
    `Journal schema: ${SCHEMA_VERSION}`,
    '',
    '== Journal ==',
    ...COUNTS.map(([label, rows]) => `${label}: ${journal.prepare(`SELECT count(*) FROM ${rows}`).pluck().get()}`),
    '',
    '== Settings ==',
    JSON.stringify(settingsSummary(journal), null, 2),
    '',
    '== Screen settings ==',
    JSON.stringify(input.screenPrefs, null, 2),
    '',
    `== Recent log (${input.log.length} lines) ==`,
    ...input.log,
  ];
  if (input.includeTrades) {
    const trades = tradesToCsv(listTrades(journal), listTagGroups(journal), 'net');
    lines.push('', '== Trades (included by the user) ==', trades);
  }
  return `${anonymize(lines.join('\n'), input.homeFolder, input.userName)}\n`;
}

const COUNTS = [
  ['Trades', 'trades WHERE deleted_at IS NULL'],
  ['Deleted trades', 'trades WHERE deleted_at IS NOT NULL'],
  ['Accounts', 'accounts WHERE deleted_at IS NULL'],
  ['Sessions', 'sessions WHERE deleted_at IS NULL'],
  ['Weekly notes', 'weekly_notes'],
  ['Screenshots', 'screenshots'],
  ['Tag items', 'tags WHERE deleted_at IS NULL'],
  ['Edges', 'edges'],
] as const;

function settingsSummary(journal: Journal) {
  const autoImport = getAutoImport(journal);
  const backup = getBackupSettings(journal);
  const { useImported, defaultRate, symbolRates, accountRates } = getCommissionSettings(journal);
  const isSet = (folder: string | null) => (folder === null ? null : 'set');
  return {
    retention: getRetention(journal),
    window: getWindowSettings(journal),
    autoImport: { ...autoImport, folder: isSet(autoImport.folder) },
    backup: { ...backup, folder: isSet(backup.folder) },
    commissions: { useImported, defaultRate, symbolRates, accountRates: Object.keys(accountRates).length },
  };
}

const MIN_USER_NAME = 3;

/** Masks the home folder, in every form in which a path may be written, and the trader's login name. */
export function anonymize(text: string, homeFolder: string, userName: string): string {
  const parts = homeFolder.replace(/[\\/]+$/, '').split(/[\\/]/);
  const home = new RegExp(parts.map(partPattern).join(SEPARATOR), 'giu');
  const masked = parts.join('') === '' ? text : text.replace(home, '%USERPROFILE%');
  return userName.length < MIN_USER_NAME ? masked : masked.replaceAll(userName, '<user>');
}

/** Doubled as in JSON, or encoded as in an address. */
const SEPARATOR = '(?:\\\\{1,2}|/|%5C|%2F)';

function partPattern(part: string): string {
  const whole = Array.from(part, (letter) => {
    const encoded = Buffer.from(letter).toString('hex').replace(/../g, '%$&');
    return `(?:${literally(letter)}|${encoded})`;
  }).join('');
  const short = part.replace(/[ .]/g, '');
  if (short === part && part.length <= 8) return whole;
  // Windows also knows "John Smith" as "JOHNSM~1", or as "JO1A2B~1" when there are many alike.
  return `(?:${whole}|(?:${literally(short.slice(0, 6))}|${literally(short.slice(0, 2))}[0-9A-F]{4})~\\d)`;
}

function literally(text: string): string {
  return Array.from(text, (letter) => `\\u{${letter.codePointAt(0)?.toString(16)}}`).join('');
}
