import { expect, it } from 'vitest';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import type { FoundPnlPath } from '../../../shared/trades/excursions';
import { STUDY_SOURCE } from '../../store/matching/storedFills';
import { importedTrade, openTestJournal, saveTestTrade } from '../../store/testJournal';
import { saveTrades } from '../../store/trades/saveTrades';
import { listTrades } from '../../store/trades/trades';
import { applyZoneCorrection, planZoneCorrection } from '../../store/zoneCorrection/correctZone';
import { excursionRows } from './excursionRows';
import { savedPnlPath, savePnlPaths } from './savedPnlPath';

const pathAt = (hour: string): FoundPnlPath => {
  const time = Date.parse(`2024-06-03T${hour}:30:00Z`);
  return {
    ok: true,
    file: 'ESU24.scid',
    points: [[time, 0]],
    markers: [{ time, pnl: 0, kind: 'entry', quantity: 1 }],
    after: [[time + 300_000, 50]],
  };
};

it.each([
  { name: 'moves with its trade', isListed: false },
  { name: 'goes to the trade of the list that stays of two', isListed: true },
])('a path $name when the time zone is corrected', ({ isListed }) => {
  const journal = openTestJournal();
  const correctZone = (platformZone: string) =>
    applyZoneCorrection(journal, planZoneCorrection(journal, { ...DEFAULT_TRADING_DAY, platformZone }));
  const rows = () =>
    excursionRows(
      journal,
      listTrades(journal).map(({ id }) => id),
    );
  correctZone('Europe/Berlin');
  const exits = [{ quantity: 1, price: 5001, time: '2024-06-03T15:35:00' }];
  saveTrades(journal, [importedTrade({ entryTime: '2024-06-03T15:30:00', exits, sourceId: '7|x' })], STUDY_SOURCE);
  savePnlPaths(
    journal,
    rows().map((row) => ({ row, path: pathAt('15') })),
  );
  if (isListed) saveTestTrade(journal, { entryTime: '2024-06-03T09:30:00' });

  correctZone('America/New_York');
  expect(rows().map((row) => savedPnlPath(journal, row))).toEqual([pathAt('09')]);
});
