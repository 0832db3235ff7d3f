import { expect, it } from 'vitest';
import { deleteTrades } from '../../store/deletedTrades';
import { openTestJournal, saveTestTrade } from '../../store/testJournal';
import { findShotTrades } from './findShotTrades';
import type { ShotDescription, ShotEvent } from './shotDescription';

const journal = openTestJournal();
const trade = (entry: string, exit: string, account = 'Sim1') =>
  saveTestTrade(journal, { account, entryTime: `2025-03-04T${entry}`, exitTime: `2025-03-04T${exit}` });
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
