/*
 * Runs the benchmarks from the command line and prints their timings. Given exactly one known
 * name, the process measures that part itself. Otherwise it starts this same script once for each
 * part, one after the other, and the children print their own results.
 */
import { spawnSync } from 'node:child_process';
import { benchBackups } from './backups';
import { benchChanges } from './changes';
import { benchExports } from './exports';
import { timeInsights } from './insights';
import { benchJournal } from './journal';
import { benchPages } from './pages';
import { benchPrices } from './prices';
import { benchReport } from './report';
import { timeSaving } from './saving';
import { timeSimulations } from './simulations';
import { benchStart } from './startUp';
import { timeStatistics } from './statistics';
import type { Timing } from './timing';

type Part = { title: string; measure: () => Timing[] | Promise<Timing[]> };

/**
 * The keys are the names for the command line, and their order is the order of a run without
 * names.
 */
const PARTS: Readonly<Record<string, Part>> = {
  start: { title: 'Start of the program', measure: benchStart },
  journal: { title: 'Journal of 50,000 trades', measure: benchJournal },
  changes: { title: 'Changes in a journal of ten years', measure: benchChanges },
  exports: { title: 'Exports of a journal of ten years', measure: benchExports },
  pages: { title: 'Dashboard and Insights of a journal of ten years', measure: benchPages },
  saving: { title: 'Saving into a journal of 50,000 trades', measure: timeSaving },
  backups: { title: 'Backup of a journal of 50,000 trades', measure: benchBackups },
  statistics: { title: 'Statistics over 50,000 trades', measure: timeStatistics },
  insights: { title: 'Edge insights of 50,000 trades', measure: timeInsights },
  simulations: { title: 'Simulations of 50,000 trades', measure: timeSimulations },
  report: { title: 'PDF report with pictures', measure: benchReport },
  prices: { title: 'Price file of 1 GB', measure: benchPrices },
};

/** Prints how long the program takes with ten years of records; judges nothing. */
const [, script = '', ...names] = process.argv;
const [part] = names.map((name) => PARTS[name]);
// A single unknown name also fails this test and ends at the error below, which lists the known
// ones.
if (part && names.length === 1) {
  console.log(`\n${part.title}`);
  for (const timing of await part.measure()) print(timing);
} else {
  // Each in a process of its own: what one leaves in memory would slow the next.
  for (const name of names.length > 0 ? names : Object.keys(PARTS)) {
    // Checked as each name's turn comes, so the parts named before an unknown one have already
    // run.
    if (!PARTS[name]) throw new Error(`There is no part "${name}", only ${Object.keys(PARTS).join(', ')}`);
    // Passing exactly one name sends the child into the branch above; the inherited output shows
    // its lines as they come.
    const { status } = spawnSync(process.execPath, [script, name], { stdio: 'inherit' });
    // The status is null when a signal ended the child; that counts as 1. The first failure ends
    // the whole run.
    if (status !== 0) process.exit(status ?? 1);
  }
}

function print({ name, ms, ratio }: Timing): void {
  const times = ratio === undefined ? '' : `   ${ratio.toFixed(2)} times as long`;
  console.log(`  ${name.padEnd(74)} ${ms.toFixed(1).padStart(10)} ms${times}`);
}
