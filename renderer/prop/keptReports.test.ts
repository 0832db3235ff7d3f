/*
 * Checks that a second read requests just the report that is new, drops one no longer listed and
 * reuses the objects read before. Fakes for both bridge calls answer from one `stored` array,
 * which the test changes between the reads.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { kestrune } from '../../bridge/client';
import type { PropReport } from '../../shared/accounts/accounts';
import { testRules } from '../../shared/prop/testAccount';
import { readKeptReports } from './keptReports';

afterEach(() => vi.restoreAllMocks());

it('reads each report once, and shows none that was removed', async () => {
  let stored: PropReport[] = [];
  const keep = (name: string, removedAt: string) => {
    stored = [{ name, displayName: name, rules: testRules(), trades: [], removedAt }, ...stored];
  };
  vi.spyOn(kestrune, 'listPropRemovals').mockImplementation(async () => stored);
  const read = vi
    .spyOn(kestrune, 'listPropReports')
    .mockImplementation(async (removals = []) =>
      structuredClone(
        stored.filter((report) =>
          removals.some((one) => one.name === report.name && one.removedAt === report.removedAt),
        ),
      ),
    );

  // Six names are one more than fit in a single request of five, so the first read has to join two
  // answers in order.
  for (const name of ['A', 'B', 'C', 'D', 'E', 'F']) keep(name, '2026-01-05');
  const first = await readKeptReports();
  expect(first).toEqual(stored);

  keep('B', '2026-02-01');
  stored = stored.filter(({ name }) => name !== 'C');
  read.mockClear();
  const second = await readKeptReports();
  expect(second).toEqual(stored);
  // The fake clones its answers, so being the same object proves that F was not read again.
  expect(second[1]).toBe(first[0]);
  expect(read.mock.calls).toEqual([[[expect.objectContaining({ name: 'B', removedAt: '2026-02-01' })]]]);
});
