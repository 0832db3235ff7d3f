import type { PresetPair } from '../../prop/presetRules';
import { average } from '../../stats/average';
import { seededRandom } from '../../values/seededRandom';
import type { SimDays } from '../days/simDays';
import { accountDays } from './accountDays';
import { countsByValue, type ValueCount } from './countsByValue';
import { type RunRange, range } from './range';
import { type CampaignCosts, type CampaignLimits, type CampaignRun, runCampaign } from './runCampaign';

/** A prop firm's whole programme as the trader would go through it. */
export type Programme = PresetPair & { costs: CampaignCosts; limits: CampaignLimits };

/** Shares are of all runs; a range is null where no run has the figure. */
export type CampaignSummary = {
  runs: number;
  passRate: number;
  /** Of the evaluations bought. */
  passPerEvaluation: number;
  failRate: number;
  attempts: RunRange | null;
  /** Of the runs that passed; null when none did. */
  funded: { breached: number; surviving: number; paidOut: number } | null;
  payoutRate: number;
  payoutsPerRun: RunRange | null;
  grossPayouts: RunRange | null;
  received: RunRange | null;
  costs: RunRange | null;
  net: RunRange | null;
  profitableRate: number;
  cashAtRisk: RunRange | null;
  /** Average net against average costs, and against the average cash at risk; null without any. */
  roi: number | null;
  roc: number | null;
  daysToPass: RunRange | null;
  daysToFirstPayout: RunRange | null;
  daysBetweenPayouts: RunRange | null;
  /** How many runs passed on each day, and how many had each longest losing streak. */
  passDays: ValueCount[];
  losingStreaks: ValueCount[];
};

/** Plays campaigns over days drawn at random; null without days or runs. */
export function simulateCampaign(
  days: SimDays,
  { evaluation, funded, costs, limits }: Programme,
  { runs, seed }: { runs: number; seed: number },
): CampaignSummary | null {
  const count = days.ends.length;
  if (count === 0 || runs < 1 || limits.maxTotalDays < 1) return null;
  const random = seededRandom(seed);
  const nextDay = () => Math.floor(random() * count);
  const evaluationDays = accountDays(evaluation, days);
  const fundedDays = accountDays(funded, days);
  return summaryOf(Array.from({ length: runs }, () => runCampaign(evaluationDays, fundedDays, costs, limits, nextDay)));
}

function summaryOf(runs: readonly CampaignRun[]): CampaignSummary {
  const shareOf = (some: readonly unknown[], all: readonly unknown[] = runs) => some.length / all.length;
  const rangeOf = (figure: (run: CampaignRun) => number) => range(runs.map(figure));
  const passed = runs.filter((run) => run.passDay !== null);
  const ended = (outcome: CampaignRun['funded']) =>
    shareOf(
      passed.filter((run) => run.funded === outcome),
      passed,
    );
  const paid = runs.filter((run) => run.payouts.length > 0);
  const passDays = passed.map((run) => run.passDay ?? 0);
  const attempts = runs.reduce((sum, run) => sum + run.attempts, 0);
  return {
    runs: runs.length,
    passRate: shareOf(passed),
    passPerEvaluation: attempts === 0 ? 0 : passed.length / attempts,
    failRate: 1 - shareOf(passed),
    attempts: rangeOf((run) => run.attempts),
    funded:
      passed.length === 0
        ? null
        : { breached: ended('breached'), surviving: ended('unfinished'), paidOut: ended('paidOut') },
    payoutRate: shareOf(paid),
    payoutsPerRun: rangeOf((run) => run.payouts.length),
    grossPayouts: rangeOf((run) => run.payouts.reduce((sum, payout) => sum + payout.gross, 0)),
    received: rangeOf((run) => run.received),
    costs: rangeOf((run) => run.costs),
    net: rangeOf((run) => run.net),
    profitableRate: shareOf(runs.filter((run) => run.net > 0)),
    cashAtRisk: rangeOf((run) => run.cashAtRisk),
    roi: netPer(runs, (run) => run.costs),
    roc: netPer(runs, (run) => run.cashAtRisk),
    daysToPass: range(passDays),
    daysToFirstPayout: range(paid.map((run) => run.payouts[0]?.day ?? 0)),
    daysBetweenPayouts: range(runs.flatMap(daysBetweenPayouts)),
    passDays: countsByValue(passDays),
    losingStreaks: countsByValue(runs.map((run) => run.longestLosingStreak)),
  };
}

/** A ratio of means: single runs may have cost nothing. */
function netPer(runs: readonly CampaignRun[], spent: (run: CampaignRun) => number): number | null {
  const mean = average(runs.map(spent)) ?? 0;
  return mean > 0 ? (average(runs.map((run) => run.net)) ?? 0) / mean : null;
}

function daysBetweenPayouts({ payouts }: CampaignRun): number[] {
  return payouts.slice(1).map(({ day }, place) => day - (payouts[place]?.day ?? 0));
}
