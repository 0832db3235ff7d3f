import { expect, it } from 'vitest';
import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { setAutoImport, setBackupSettings } from '../../store/settings';
import { openTestJournal, saveTestTrade } from '../../store/testJournal';
import { getTrades } from '../../store/trades';
import { anonymize, withoutNames } from './anonymize';
import { csvCell } from './csvCell';
import { diagnosticReport } from './diagnosticReport';
import { HEADER, tradesToCsv } from './tradesToCsv';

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

function storedTrade(changes: Partial<StoredTrade>): StoredTrade {
  const journal = openTestJournal();
  const [trade] = getTrades(journal, [saveTestTrade(journal, { entryTime: '2024-11-05T09:30:12.250' })]);
  if (!trade) throw new Error('The trade was not saved');
  return { ...trade, ...changes };
}

it('writes values once by name, gauges with their scores, and screenshots under their export names', () => {
  const groups: TagGroup[] = [
    {
      id: 1,
      kind: 'checklist',
      name: 'Focus',
      singleChoice: false,
      tags: [
        { id: 1, groupId: 1, name: 'Calm', gaugeMax: 5, lowerIsBetter: false, retired: false },
        { id: 2, groupId: 1, name: 'Rested', gaugeMax: null, lowerIsBetter: false, retired: false },
      ],
    },
  ];
  const tags = [
    { tagId: 2, score: null },
    { tagId: 1, score: 4 },
  ];
  const trades = [
    storedTrade({ id: 1, tags, values: [{ name: 'RSI', value: 30 }] }),
    storedTrade({ id: 2, symbol: 'XYZ', values: [{ name: 'rsi', value: 70 }] }),
  ];
  const text = tradesToCsv(trades, groups, 'net', new Map([[1, ['ESZ24_Sim1_20241105_093012_shot_1_ks3fa9c2d1.png']]]));
  const [header = [], first = [], second = [], end] = text.split('\r\n').map((line) => line.split(','));
  expect(header).toEqual([...HEADER, 'RSI', 'Screenshots']);
  const cell = (row: string[], name: string) => row[header.indexOf(name)];
  expect([cell(first, 'Date'), cell(first, 'Time')]).toEqual(['2024-11-05', '09:30:12']);
  expect(cell(first, 'Checklist')).toBe('Calm 4/5; Rested');
  expect(cell(first, 'Screenshots')).toBe('ESZ24_Sim1_20241105_093012_shot_1.png');
  expect([cell(first, 'RSI'), cell(second, 'RSI')]).toEqual(['30', '70']);
  expect([cell(second, 'Ticks per contract'), cell(second, 'Stop price'), cell(second, 'R')]).toEqual(['', '', '']);
  expect(end).toEqual(['']);
});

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
  const report = diagnosticReport(journal, {
    versions: [['Kestrune', '1.2.3']],
    screenPrefs: { density: 'compact' },
    log: ['Reading C:\\Users\\Jo\\trades.txt failed for josephine and Sim1'],
    homeFolder: 'C:\\Users\\Jo',
    userName: 'josephine',
    includeTrades: false,
    now: new Date('2024-11-05T12:00:00.000Z'),
  });
  expect(report).toMatch(
    /^Kestrune diagnostic report\nCreated 2024-11-05T12:00:00\.000Z\n\n== Versions ==\nKestrune: 1\.2\.3\n/,
  );
  expect(report).toContain('\nTrades: 1\nDeleted trades: 0\nAccounts: 1\n');
  expect(report).toContain(
    '== Recent log (1 lines) ==\nReading %USERPROFILE%\\trades.txt failed for <user> and <account>\n',
  );
  expect(report).toContain('"%USERPROFILE%\\\\Lists"');
  expect(report).not.toMatch(/Private|Users|josephine|== Trades/);
});

it('leaves a user name of two letters alone', () => {
  expect(anonymize('/home/jo/x and jolly', '/home/jo', 'jo')).toBe('%USERPROFILE%/x and jolly');
});

it.each([
  { name: 'a name and one that begins alike', line: 'Prop (50K) 2 and Prop (50K)', masked: '<account> and <account>' },
  { name: 'the file of a screenshot', line: 'ES_Prop-50K_20241105_shot.png', masked: 'ES_<account>_20241105_shot.png' },
  { name: 'another case', line: 'No folder PROP (50K)!', masked: 'No folder <account>!' },
  { name: 'no part of a word, nor a name of two letters', line: 'Props: 12 a1', masked: 'Props: 12 a1' },
])('masks in a line of the log $name', ({ line, masked }) => {
  expect(withoutNames([line], ['Prop', 'Prop (50K)', 'a1', 'Prop (50K) 2'])).toEqual([masked]);
});
