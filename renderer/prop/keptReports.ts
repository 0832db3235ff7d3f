import { kestrune } from '../../bridge/client';
import type { PropReport } from '../../shared/accounts/accounts';

const READ_TOGETHER = 5;

let known: readonly PropReport[] = [];

/**
 * What was kept of deleted prop accounts, newest first. With all their trades reports take long to read, and they never
 * change: the window reads each of them once.
 */
export async function readKeptReports(): Promise<readonly PropReport[]> {
  const removals = await kestrune.listPropRemovals();
  const current = known.filter(({ name, removedAt }) =>
    removals.some((removal) => removal.name === name && removal.removedAt === removedAt),
  );
  const names = removals.map(({ name }) => name);
  const added = await readReports(names.filter((name) => !current.some((report) => report.name === name)));
  const byName = new Map([...current, ...added].map((report) => [report.name, report]));
  known = names.flatMap((name) => byName.get(name) ?? []);
  return known;
}

/** A few with each request: the window takes some in while the next are prepared, and other requests get through. */
async function readReports(names: readonly string[]): Promise<PropReport[]> {
  const requests: Promise<PropReport[]>[] = [];
  for (let start = 0; start < names.length; start += READ_TOGETHER) {
    requests.push(kestrune.listPropReports(names.slice(start, start + READ_TOGETHER)));
  }
  return (await Promise.all(requests)).flat();
}
