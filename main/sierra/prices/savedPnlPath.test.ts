/*
 * Checks that a stored P&L path is still found, and tells the right times, after the platform's
 * time zone was corrected, and that paths stored as plain text can be read. Each test works on a
 * journal of its own. Paths go in through savePnlPaths and come back through savedPnlPath, which
 * answers only when the stored key fits the trade as it is now.
 */
import { expect, it } from 'vitest';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import type { FoundPnlPath } from '../../../shared/trades/excursions';
import { STUDY_SOURCE } from '../../store/matching/storedFills';
import { importedTrade, openTestJournal, saveTestTrade } from '../../store/testJournal';
import { updateJournalFields } from '../../store/trades/journalFields';
import { saveTrades } from '../../store/trades/saveTrades';
import { listTrades } from '../../store/trades/trades';
import { applyZoneCorrection, planZoneCorrection } from '../../store/zoneCorrection/correctZone';
import { excursionRows } from './excursionRows';
import { savedPnlPath, savePnlPaths } from './savedPnlPath';

/**
 * The clock time is written as if it were UTC, so paths for two hours differ by a plain shift of
 * all their times.
 */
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
  { name: 'moves with a trade that has another stop for the time being', isListed: false, stopOverride: 4990 },
  { name: 'goes to the trade of the list that stays of two', isListed: true },
  { name: 'goes there also with another stop for the time being', isListed: true, stopOverride: 4990 },
])('a path $name when the time zone is corrected', ({ isListed, stopOverride = null }) => {
  const journal = openTestJournal();
  const correctZone = (platformZone: string) =>
    applyZoneCorrection(journal, planZoneCorrection(journal, { ...DEFAULT_TRADING_DAY, platformZone }));
  // Asked anew each time, because a correction changes the entry time and may leave another trade
  // in place.
  const rows = () =>
    excursionRows(
      journal,
      listTrades(journal).map(({ id }) => id),
    );
  // Comes before the import, so that 15:30 is a time on Berlin's clock.
  correctZone('Europe/Berlin');
  const exits = [{ quantity: 1, price: 5001, time: '2024-06-03T15:35:00' }];
  saveTrades(journal, [importedTrade({ entryTime: '2024-06-03T15:30:00', exits, sourceId: '7|x' })], STUDY_SOURCE);
  savePnlPaths(
    journal,
    rows().map((row) => ({ row, path: pathAt('15') })),
  );
  // In June, 15:30 in Berlin is 09:30 in New York, so after the correction both are the same trade
  // and one stays.
  if (isListed) saveTestTrade(journal, { entryTime: '2024-06-03T09:30:00' });

  const setStop = (stop: number | null) => {
    for (const { id } of rows()) updateJournalFields(journal, id, { stopOverride: stop });
  };
  setStop(stopOverride);
  correctZone('America/New_York');
  // The stop counts in the key that savedPnlPath compares, so the path fits again only with the
  // stop it was saved under.
  setStop(null);
  expect(rows().map((row) => savedPnlPath(journal, row))).toEqual([pathAt('09')]);
});

it('reads a path that an earlier release has stored as plain text', () => {
  const journal = openTestJournal();
  const [row] = excursionRows(journal, [saveTestTrade(journal, { entryTime: '2024-06-03T09:30:00' })]);
  if (!row) throw new Error('The trade is gone');
  savePnlPaths(journal, [{ row, path: pathAt('10') }]);
  // Only the path is replaced: the key from savePnlPaths must stay, or the path would count as
  // outdated. A string is parsed without being inflated.
  journal.prepare('UPDATE trade_pnl_paths SET path_json = ?').run(JSON.stringify(pathAt('09')));
  expect(savedPnlPath(journal, row)).toEqual(pathAt('09'));
});
