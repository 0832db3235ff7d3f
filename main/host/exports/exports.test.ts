/*
 * Checks the export texts from single cells up to whole documents. The CSV and report tests fill a
 * fresh test journal through the store's own functions, join the generator's pieces and compare
 * the text, while the tests of cells, JSON pieces and masking call the helpers directly. One
 * report input is shared, and a test that needs trades in the report overrides a single field of
 * it.
 */
import { expect, it } from 'vitest';
import { addScreenshot } from '../../store/screenshots';
import { setAutoImport, setBackupSettings } from '../../store/settings';
import { addTag, addTagGroup, applyTagCommand } from '../../store/tags/tagCommands';
import { setTradeTag } from '../../store/tags/tagMarks';
import { openTestJournal, saveTestTrade } from '../../store/testJournal';
import { anonymize, withoutNames } from './anonymize';
import { csvCell } from './csvCell';
import { diagnosticReport } from './diagnosticReport';
import { jsonField, jsonList } from './jsonText';
import { HEADER, tradesToCsv } from './tradesToCsv';

// The pairs cover both branches for numbers and the order of the two steps for text. '-5, and
// more' first gets an apostrophe against being read as a formula and then quotes for its comma,
// while the number -125.5 keeps its bare minus. 1.5e21 has the digits 15 and its point after 22
// places, so 20 zeros are added.
it.each([
  [null, ''],
  [-125.5, '-125.5'],
  [0.0000005, '0.0000005'],
  [1.5e21, '1500000000000000000000'],
  [Number.NaN, ''],
  ['=SUM(A1)', "'=SUM(A1)"],
  ['-5, and more', '"\'-5, and more"'],
  ['a "good" one', '"a ""good"" one"'],
  ['two\nlines', '"two\nlines"'],
  ['plain', 'plain'],
])('%j is written as %s', (value, cell) => expect(csvCell(value)).toBe(cell));

// The two trades spell one value name as 'RSI' and 'rsi'; a single column under the first spelling
// must hold both 30 and 70. Calm is a gauge up to 5 and was scored 4, so it reads 'Calm 4/5',
// while Rested has no score and stands by its name.
it('writes values once by name, gauges with their scores, and screenshots under their export names', () => {
  const journal = openTestJournal();
  const first = saveTestTrade(journal, { entryTime: '2024-11-05T09:30:12.250' });
  const second = saveTestTrade(journal, { symbol: 'XYZ' });
  const focus = addTagGroup(journal, 'Focus');
  const [calm, rested] = ['Calm', 'Rested'].map((name) => addTag(journal, focus, name)) as [number, number];
  applyTagCommand(journal, { type: 'setGauge', tagId: calm, gaugeMax: 5, lowerIsBetter: false });
  setTradeTag(journal, { tradeId: first, tagId: rested, selected: true, score: null });
  setTradeTag(journal, { tradeId: first, tagId: calm, selected: true, score: 4 });
  const value = journal.prepare('INSERT INTO trade_values (trade_id, name, value) VALUES (?, ?, ?)');
  value.run(first, 'RSI', 30);
  value.run(second, 'rsi', 70);
  const fileName = 'ESZ24_Sim1_20241105_093012_shot_1_ks3fa9c2d1.png';
  addScreenshot(journal, { parent: { tradeId: first }, fileName, capturedAt: '2024-11-05T00:00:00.000Z' });

  // Splitting at bare commas works only because no cell in this data needs quotes; a comma in a
  // note or tag name would shift the columns.
  const text = [...tradesToCsv(journal, { tradeIds: [first, second], rMode: 'net' }, true)].join('');
  const [header = [], one = [], other = [], end] = text.split('\r\n').map((line) => line.split(','));
  expect(header).toEqual([...HEADER, 'RSI', 'Screenshots']);
  const cell = (row: string[], name: string) => row[header.indexOf(name)];
  expect([cell(one, 'Date'), cell(one, 'Time')]).toEqual(['2024-11-05', '09:30:12']);
  expect(cell(one, 'Checklist')).toBe('Calm 4/5; Rested');
  expect(cell(one, 'Screenshots')).toBe('ESZ24_Sim1_20241105_093012_shot_1.png');
  expect([cell(one, 'RSI'), cell(other, 'RSI')]).toEqual(['30', '70']);
  expect([cell(other, 'Ticks per contract'), cell(other, 'Stop price'), cell(other, 'R')]).toEqual(['', '', '']);
  // Each row ends in a line break, the last one too, which leaves one empty line after the split.
  expect(end).toEqual(['']);
});

// Empty parts stand before and between the filled ones, since that is where a comma could appear
// too early or twice. The list of days gets only empty parts and must close as [] on one line. The
// line break inside 'a\nb' is escaped in JSON, so indenting must not touch it.
it('writes JSON whose long lists come in parts as if it were written at once', () => {
  const document = { format: 'x', notes: ['a\nb', '[', []], trades: [{ id: 1, exits: [{ price: 2 }] }, {}], days: [] };
  const { trades, ...head } = document;
  const fields = Object.entries({ format: head.format, notes: head.notes }).map(([name, value]) =>
    jsonField(name, value),
  );
  const lists = [...jsonList('trades', [[], [trades[0]], [], [trades[1]]]), ',', ...jsonList('days', [[], []])];
  expect(`{${fields.join(',')},${lists.join('')}\n}`).toBe(JSON.stringify(document, null, 2));
});

// One folder in six spellings: plain, with backslashes doubled as in JSON, with slashes in lower
// case, partly and fully percent-encoded, and with the short 8.3 name of Windows.
it.each([
  'C:\\Users\\John Smith',
  'C:\\\\Users\\\\John Smith',
  'c:/users/john smith',
  'C:/Users/John%20Smith',
  'C%3A%5CUsers%5CJohn%20Smith',
  'C:\\Users\\JOHNSM~1',
])('hides the home folder written as %s', (form) => {
  expect(anonymize(`Reading ${form}\\a.txt`, 'C:\\Users\\John Smith', '')).toBe('Reading %USERPROFILE%\\a.txt');
});

/**
 * The folder is called Jo and the user josephine, so the log line shows the folder, user and
 * account replacements apart from each other.
 */
const input: Parameters<typeof diagnosticReport>[1] = {
  versions: [['Kestrune', '1.2.3']],
  screenPrefs: { density: 'compact' },
  log: ['Reading C:\\Users\\Jo\\trades.txt failed for josephine and Sim1'],
  homeFolder: 'C:\\Users\\Jo',
  userName: 'josephine',
  includeTrades: false,
  now: new Date('2024-11-05T12:00:00.000Z'),
};

// D:\Private lies outside the home folder, so replacing that folder can't hide it; it is gone only
// because the settings summary writes 'set' in its place.
it('the diagnostic report names neither folders nor the trader', () => {
  const journal = openTestJournal();
  saveTestTrade(journal);
  setBackupSettings(journal, { autoDaily: true, folder: 'D:\\Private', keep: 1 });
  setAutoImport(journal, {
    enabled: true,
    folder: 'D:\\Private',
    confirm: true,
    extraFolders: ['C:\\Users\\Jo\\Lists'],
  });
  const report = [...diagnosticReport(journal, input)].join('');
  expect(report).toMatch(
    /^Kestrune diagnostic report\nCreated 2024-11-05T12:00:00\.000Z\n\n== Versions ==\nKestrune: 1\.2\.3\n/,
  );
  expect(report).toContain('\nTrades: 1\nDeleted trades: 0\nAccounts: 1\n');
  expect(report).toContain(
    '== Recent log (1 lines) ==\nReading %USERPROFILE%\\trades.txt failed for <user> and <account>\n',
  );
  // An extra folder does stay in the report, with its home part replaced even though JSON has
  // doubled the backslashes.
  expect(report).toContain('"%USERPROFILE%\\\\Lists"');
  expect(report).not.toMatch(/Private|Users|josephine|== Trades/);
});

// Two trades share the later entry time, so this checks the order by id as well: quantities 1 and
// 3 are equally late, and 3 was saved after 1.
it('the diagnostic report has the newest trade first, in whatever order they were imported', () => {
  const journal = openTestJournal();
  const [late, early] = ['2024-06-04T09:30:00', '2024-06-03T09:30:00'];
  saveTestTrade(journal, { entryTime: late, quantity: 1 });
  saveTestTrade(journal, { entryTime: early, quantity: 2 });
  saveTestTrade(journal, { entryTime: late, quantity: 3 });
  const report = [...diagnosticReport(journal, { ...input, includeTrades: true })].join('');
  // Account, Sim and Quantity are neighbouring columns, so the digit after ',Sim1,No,' is the
  // quantity. Moving these columns breaks the pattern.
  expect(report.match(/(?<=,Sim1,No,)\d/g)).toEqual(['3', '1', '2']);
});

// Replacing so short a name everywhere would tear up ordinary words such as 'jolly'; the folder is
// still replaced as a whole.
it('leaves a user name of two letters alone', () => {
  expect(anonymize('/home/jo/x and jolly', '/home/jo', 'jo')).toBe('%USERPROFILE%/x and jolly');
});

// The names are passed with 'Prop' ahead of the longer ones that begin with it, so a simple
// replacement in that order would leave '(50K) 2' behind. In a screenshot's file name 'Prop (50K)'
// appears as 'Prop-50K' and must be found too.
it.each([
  { name: 'a name and one that begins alike', line: 'Prop (50K) 2 and Prop (50K)', masked: '<account> and <account>' },
  { name: 'the file of a screenshot', line: 'ES_Prop-50K_20241105_shot.png', masked: 'ES_<account>_20241105_shot.png' },
  { name: 'another case', line: 'No folder PROP (50K)!', masked: 'No folder <account>!' },
  { name: 'no part of a word, nor a name of two letters', line: 'Props: 12 a1', masked: 'Props: 12 a1' },
])('masks in a line of the log $name', ({ line, masked }) => {
  expect(withoutNames([line], ['Prop', 'Prop (50K)', 'a1', 'Prop (50K) 2'])).toEqual([masked]);
});
