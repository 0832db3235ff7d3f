import { expect, it } from 'vitest';
import { STUDY_SOURCE } from '../../store/matching/storedFills';
import { openTestJournal, saveTestTrade } from '../../store/testJournal';
import { deleteTrades } from '../../store/trades/deletedTrades';
import { findShotTrades } from './findShotTrades';
import type { ShotDescription, ShotEvent } from './shotDescription';

const journal = openTestJournal();
const trade = (entry: string, exit: string, account = 'Sim1') =>
  saveTestTrade(journal, {
    account,
    contract: 'ESH25',
    entryTime: `2025-03-04T${entry}`,
    exitTime: `2025-03-04T${exit}`,
  });
const early = trade('09:30:00', '10:00:00');
const late = trade('09:40:00.250', '09:50:00');
// Out and in again within a second; entered last, the second one comes first in every list.
const scalp = trade('11:00:00.100', '11:00:05.200');
const next = trade('11:00:05.300', '11:00:05.900');
const otherAccount = trade('09:30:00', '10:00:00', 'Live');
deleteTrades(journal, [trade('09:45:00', '09:46:00')]);

const shot = (event: ShotEvent, clock: string, more: Partial<ShotDescription> = {}): ShotDescription => ({
  event,
  symbol: 'ESH25.CME',
  account: 'Sim1',
  fillTime: Date.parse(`2025-03-04T${clock}Z`),
  mode: 'chart',
  image: 'shot.png',
  taken: '',
  monitor: null,
  ...more,
});

it('finds for each picture the trade whose fill it shows', () => {
  const cases: [ShotDescription, number | undefined][] = [
    [shot('entry', '09:30:00.999'), early],
    [shot('entry', '09:30:01.500'), undefined],
    [shot('entry', '09:45:00'), undefined],
    [shot('exit', '10:00:00.800'), early],
    [shot('exit', '10:00:01.500'), undefined],
    [shot('scale', '09:35:00'), early],
    [shot('scale', '09:45:00'), late],
    [shot('scale', '10:30:00'), undefined],
    [shot('exit', '11:00:05.200'), scalp],
    [shot('exit', '11:00:05.900'), next],
    [shot('entry', '11:00:05.300'), next],
    [shot('scale', '11:00:05.000'), scalp],
    [shot('exit', '10:00:00', { account: 'Live' }), otherAccount],
    [shot('exit', '10:00:00', { symbol: 'NQH25.CME' }), undefined],
  ];
  const shots = cases.map(([description]) => description);
  expect(findShotTrades(journal, shots, 'UTC')).toEqual(cases.map(([, expected]) => expected));
});

it('leaves the picture of a trade that is still open to it, whichever was closed before or beside it', () => {
  const reported = (contract: string, entry: string, exits: string[]) => {
    const times = exits.map((clock) => `2025-03-05T${clock}`);
    const fields = {
      contract,
      entryTime: `2025-03-05T${entry}`,
      exitTime: times.at(-1),
      exits: times.map((time) => ({ quantity: 1, price: 5001, time })),
      sourceId: entry,
    };
    return saveTestTrade(journal, fields, STUDY_SOURCE);
  };
  const march = reported('ESH25', '09:00:00.000', ['09:20:00.000', '09:30:00.000', '09:30:00.000']);
  const once = reported('ESH25', '10:00:00.000', ['10:10:00.000']);
  const cases: [ShotEvent, clock: string, symbol: string, number | undefined][] = [
    ['scale', '09:10:00.000', 'ESH25.CME', march],
    ['scale', '09:10:00.000', 'ESM25.CME', undefined],
    // One of the two fills that closed it at that moment was its last scale-out.
    ['scale', '09:30:00.000', 'ESH25.CME', march],
    ['exit', '10:10:00.000', 'ESH25.CME', once],
    // The order that closed it turned the position: the rest of its fills began the next trade.
    ['scale', '10:10:00.000', 'ESH25.CME', undefined],
    ['scale', '10:10:00.400', 'ESH25.CME', undefined],
    ['exit', '10:10:00.400', 'ESH25.CME', undefined],
  ];
  const shots = cases.map(([event, clock, symbol]) =>
    shot(event, clock, { symbol, fillTime: Date.parse(`2025-03-05T${clock}Z`) }),
  );
  expect(findShotTrades(journal, shots, 'UTC')).toEqual(cases.map(([, , , expected]) => expected));
});
