/*
 * Checks the sentences that journalJsonLines builds from bare counts: which lines appear, in what
 * order, and how they are worded for one and for many. Each case lays its few counts over a
 * summary of zeros.
 */
import { expect, it } from 'vitest';
import type { JournalJsonSummary } from '../../../shared/settings/media';
import { journalJsonLines } from './journalJsonLines';

/**
 * With every count at zero, a line beyond the one for new trades can only come from a count that
 * the case sets.
 */
const NOTHING: JournalJsonSummary = {
  filePath: 'C:\\export.json',
  fileName: 'export.json',
  trades: 0,
  newTrades: 0,
  existing: 0,
  deleted: 0,
  stops: 0,
  targets: 0,
  commissions: 0,
  notes: 0,
  bookmarks: 0,
  strategies: 0,
  skipped: 0,
  strategyCodes: 0,
  partial: 0,
  folder: null,
  listedShots: 0,
  shots: 0,
};

it('tells of what there is, and of one as of one', () => {
  expect(journalJsonLines({ ...NOTHING, newTrades: 1200, existing: 2, partial: 1 })).toEqual([
    '1,200 new trades will be added, with their exits, stop and target.',
    '2 trades are already in your journal and keep everything they have. Nothing of theirs is missing.',
    '1 trade has fewer contracts out than in, in the other journal. It comes across at the contracts that exited, with the same P&L.',
  ]);
  // One target brings "0 stops" along, because the two are named as a pair.
  expect(journalJsonLines({ ...NOTHING, existing: 1, targets: 1, commissions: 40 })).toEqual([
    '0 new trades will be added, with their exits, stop and target.',
    "1 trade is already in your journal and keep everything they have. Only what's missing is filled in: 0 stops, 1 target, commissions for 40 trades.",
  ]);
});
