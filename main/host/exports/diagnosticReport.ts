/*
 * Yields a plain-text report in pieces: versions, row counts, settings, screen preferences and the
 * recent log first, then the trades as CSV when asked for. Account names are masked in the log
 * lines before they join the rest, and the pieces built from data then go through one shared
 * replacement of home folder and user name.
 */
import type { KeyedRecord } from '../../../shared/values/checks';
import { type Journal, SCHEMA_VERSION } from '../../store/database';
import {
  getAutoImport,
  getBackupSettings,
  getCommissionSettings,
  getRetention,
  getWindowSettings,
} from '../../store/settings';
import type { Versions } from '../appVersions';
import { anonymize, withoutNames } from './anonymize';
import type { ExportText } from './exportText';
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
export function* diagnosticReport(journal: Journal, input: DiagnosticInput): ExportText {
  // Runs on finished text, so a folder inside JSON arrives here with doubled backslashes and has
  // to be recognised in that form.
  const hide = (text: string) => anonymize(text, input.homeFolder, input.userName);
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
    ...withoutNames(input.log, accountNames(journal)),
  ];
  yield hide(lines.join('\n'));
  if (input.includeTrades) {
    yield '\n\n== Trades (included by the user) ==\n';
    // The id settles equal entry times, the higher first: ids 1 and 3 of the same moment come out
    // as 3, 1.
    const live = journal.prepare<[], number>(
      'SELECT id FROM trades WHERE deleted_at IS NULL ORDER BY entry_time DESC, id DESC',
    );
    for (const rows of tradesToCsv(journal, { tradeIds: live.pluck().all(), rMode: 'net' }, false)) yield hide(rows);
  }
  yield '\n';
  // The count stands for the one report, not for the trades in it.
  return 1;
}

/**
 * The second text goes straight after FROM, WHERE part included, so it must stay a constant of the
 * code.
 */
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

/** Every name that an account goes or went by. */
function accountNames(journal: Journal): string[] {
  // UNION drops repeated names. Reports and removed trades are asked too, so a name that the
  // accounts table no longer has can still be masked.
  return journal
    .prepare<[], string>(
      `SELECT name FROM accounts UNION SELECT display_name FROM accounts
       UNION SELECT name FROM prop_reports UNION SELECT display_name FROM prop_reports
       UNION SELECT account FROM trades UNION SELECT account FROM removed_trades`,
    )
    .pluck()
    .all();
}

/**
 * Both main folders shrink to 'set' or null, because a path outside the home folder would pass the
 * later replacement unchanged. Fields that come in by the spreads, such as extraFolders, are
 * written as they are, so a new private setting needs its own line here.
 */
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
