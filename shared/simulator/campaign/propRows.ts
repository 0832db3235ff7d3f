/*
 * Turns one played campaign and the summary of many simulated ones into the text rows of a
 * comparison. The record's column shows a single outcome, the projection's a median, a spread or a
 * share. propRows fixes the rows and their order, and leaves the wording of counts, money, ratios
 * and absent figures largely to the helpers below it. Apart from the record's own ratios and the
 * surviving share, the figures arrive finished and are only formatted.
 */
import { formatCurrency, formatPercent } from '../../values/format';
import type { RunRange } from './range';
import type { CampaignRun } from './runCampaign';
import type { CampaignSummary } from './simulateCampaign';

/** One line of the comparison between the trader's record and a projection. */
export type PropRow = {
  /**
   * The test looks rows up by this text, so two rows with the same label would collapse into one
   * there.
   */
  label: string;
  hint?: string;
  record: string;
  projection: string;
  /** Amounts by which the two are coloured. */
  tones?: { record: number; projection: number };
};

/**
 * Keeps a figure that doesn't exist apart from a real zero: a day count of null gives the dash,
 * one of 0 gives "0 days".
 */
const NONE = '—';

export function propRows(record: CampaignRun, projection: CampaignSummary): PropRow[] {
  // `funded` holds shares of the passed runs here, while `record.funded` is the one outcome that
  // fundedText puts into words.
  const { attempts, payoutsPerRun, received, net, costs, cashAtRisk, funded } = projection;
  // An account that was paid out counts as survived beside one still going. Net profit is coloured
  // by its median, while ROI and ROC rest on averages, so their signs can differ.
  return [
    { label: 'Evaluations bought', record: `${record.attempts}`, projection: countSpread(attempts) },
    {
      label: 'Passed',
      record: record.passDay === null ? 'Not passed' : `Yes, on day ${record.passDay}`,
      projection: `${formatPercent(projection.passRate)} of runs · ${formatPercent(projection.passPerEvaluation)} of evaluations`,
    },
    { label: 'Days to pass', record: days(record.passDay), projection: days(projection.daysToPass?.median) },
    {
      label: 'Funded account',
      record: fundedText(record),
      projection: funded
        ? `${formatPercent(funded.breached)} blown · ${formatPercent(funded.paidOut + funded.surviving)} survived`
        : NONE,
    },
    {
      label: 'Payouts',
      record: `${record.payouts.length}`,
      projection: `${formatPercent(projection.payoutRate)} of runs got one · ${payoutsPerRun?.median ?? 0} median`,
    },
    {
      label: 'Days to the first payout',
      record: days(record.payouts[0]?.day),
      projection: days(projection.daysToFirstPayout?.median),
    },
    { label: 'Received (after split)', record: formatCurrency(record.received), projection: moneySpread(received) },
    {
      label: 'Costs',
      record: formatCurrency(record.costs),
      projection: `${formatCurrency(costs?.median ?? 0)} median`,
    },
    {
      label: 'Net profit',
      record: formatCurrency(record.net),
      projection: `${moneySpread(net)} · ${formatPercent(projection.profitableRate)} profitable`,
      tones: { record: record.net, projection: net?.median ?? 0 },
    },
    {
      label: 'ROI',
      hint: 'Net profit ÷ costs (all fees)',
      record: share(record.net, record.costs),
      projection: projection.roi === null ? NONE : `${formatPercent(projection.roi)} (average net ÷ average costs)`,
    },
    {
      label: 'ROC',
      hint: 'Net profit ÷ the most money out of pocket at any point',
      record: share(record.net, record.cashAtRisk),
      projection:
        projection.roc === null
          ? NONE
          : `${formatPercent(projection.roc)} (most out of pocket ${formatCurrency(cashAtRisk?.median ?? 0)} median)`,
    },
  ];
}

/**
 * The cases cover the whole union without a default, so under strict checking a new outcome fails
 * to compile here.
 */
function fundedText({ funded }: CampaignRun): string {
  switch (funded) {
    case null:
      return 'Not reached';
    case 'breached':
      return 'Blown';
    case 'paidOut':
      return 'Paid out all the payouts asked for';
    case 'unfinished':
      return 'Still going at the end';
  }
}

/**
 * Takes undefined as well as null because callers read through optional chaining: without payouts
 * there is no first payout day. A median of 4.5 is written as 5 days.
 */
function days(count: number | null | undefined): string {
  return count === null || count === undefined ? NONE : `${Math.round(count)} days`;
}

function countSpread(range: RunRange | null): string {
  return range ? `${range.median} median (${range.p10}–${range.p90})` : NONE;
}

/**
 * The order of the array has to match the names on the left. map also passes the index, which a
 * second parameter of formatCurrency would receive.
 */
function moneySpread(range: RunRange | null): string {
  if (!range) return NONE;
  const [median, low, high] = [range.median, range.p10, range.p90].map(formatCurrency);
  return `${median} median (${low} to ${high})`;
}

/**
 * Without money spent there is no ratio, and the dash stands in for a division by zero. A net of
 * 220 on 280 spent gives 78.6%.
 */
function share(net: number, spent: number): string {
  return spent > 0 ? formatPercent(net / spent) : NONE;
}
