import { kestrune } from '../../bridge/client';
import type { PropRemoval, PropReport } from '../../shared/accounts/accounts';

const READ_TOGETHER = 5;

let known: readonly PropReport[] = [];

/**
 * What was kept of deleted prop accounts, newest first. With all their trades reports take long to read, and they never
 * change: the window reads each of them once.
 */
export async function readKeptReports(): Promise<readonly PropReport[]> {
  const removals = await kestrune.listPropRemovals();
  const added = await readReports(removals.filter((removal) => !known.some(isOf(removal))));
  const reports = [...known, ...added];
  known = removals.flatMap((removal) => reports.find(isOf(removal)) ?? []);
  return known;
}

function isOf({ name, removedAt }: PropRemoval): (report: PropReport) => boolean {
  return (report) => report.name === name && report.removedAt === removedAt;
}

/** A few with each request: the window takes some in while the next are prepared, and other requests get through. */
async function readReports(removals: readonly PropRemoval[]): Promise<PropReport[]> {
  const requests: Promise<PropReport[]>[] = [];
  for (let start = 0; start < removals.length; start += READ_TOGETHER) {
    requests.push(kestrune.listPropReports(removals.slice(start, start + READ_TOGETHER)));
  }
  return (await Promise.all(requests)).flat();
}
