import { formatCurrency, formatNumber, formatPercent, wholePercent } from '../../values/format';
import { rText, signedR } from '../rTexts';
import type { DayRuleKind, DayRules } from '../simulation/dayRuleRows';
import type { SizingSuggestion } from '../sizing';
import type { StopAfter } from '../stopAfterRows';
import { type PayingPartial, payingDayRule, payingLimit } from './offers';
import { tradesLacking } from './riskLacking';
import { inMoney, type RiskLimit } from './riskLimit';
import type { PlanRules } from './tradingPlan';

/** One rule of the plan, and why it is as it is. */
type RuleLine = { term: string; value: string; money?: string; why?: string };

/** What the rules were found from. */
export type Findings = {
  sizing: SizingSuggestion | null;
  /** Trades with a risk. */
  measured: number;
  minTrades: number;
  limit: RiskLimit;
  /** The average initial risk in money. */
  usualRisk: number | null;
  frequency: StopAfter;
  lossRules: DayRules;
  profitRules: DayRules;
  partial: PayingPartial | null;
  /** Writes a result in the page's unit. */
  format: (result: number) => string;
};

const NOT_BETTER = ", but it didn't make the plan better";

export function rulesReport(rules: PlanRules, findings: Findings): RuleLine[] {
  return [
    { term: 'Risk per trade', ...riskLine(rules.riskShare, findings) },
    { term: 'Trades a day', ...frequencyLine(rules.maxTradesPerDay, findings) },
    { term: 'Daily loss limit', ...dayLine('loss', rules.dailyLossLimitR, findings) },
    { term: 'Daily profit stop', ...dayLine('profit', rules.dailyProfitTargetR, findings) },
    { term: 'Partials', ...partialLine(rules.partial, findings) },
  ];
}

type Line = Omit<RuleLine, 'term'>;

function riskLine(share: number, { sizing, measured, minTrades, limit, usualRisk }: Findings): Line {
  if (!sizing) return { value: `Needs ${tradesLacking(measured, minTrades) ?? 'trades with a risk'}` };
  if (limit.noRoom) return { value: limit.noRoom };
  const { suggested, chanceOfLimit, horizon } = sizing;
  if (suggested <= 0) return { value: 'No edge yet: keep risk small' };
  const usual = usualRisk === null ? '' : `; you risked about ${formatCurrency(usualRisk)} a trade`;
  const chance = `a ${formatPercent(chanceOfLimit)} chance of falling ${limit.text} from a high`;
  const why = `Why: ${chance} in the next ${formatNumber(horizon)} trades${usual}.`;
  if (share > 0) return { value: limit.riskOfTrade(suggested), why };
  // Who risks too much would take a mere "as you traded" for leave to go on.
  const value = `At most ${limit.moneyOfTrade(suggested)}`;
  return { value, why: `${why} The figures here are at your own sizes.` };
}

function frequencyLine(limit: number | null, { frequency, format }: Findings): Line {
  const pays = payingLimit(frequency);
  const value = limit === null ? 'No limit needed' : `At most ${limit}`;
  if (!pays) return { value, why: 'Why: taking every trade paid best.' };
  if (limit === null) {
    return { value, why: `Why: stopping after ${pays.limit} didn't make the plan better.` };
  }
  const gain = format(pays.total - (frequency.rows.at(-1)?.total ?? 0));
  return { value, why: `Why: stopping after ${pays.limit} made ${gain} more than taking every trade.` };
}

const DAY_TEXTS = {
  loss: {
    sign: -1,
    none: 'No limit needed',
    against: 'no limit',
    neverPaid: 'no loss limit would have paid more than trading on',
  },
  profit: {
    sign: 1,
    none: 'Keep trading',
    against: 'trading on',
    neverPaid: 'no profit stop would have paid more than trading on',
  },
};

function dayLine(kind: DayRuleKind, limit: number | null, findings: Findings): Line {
  const { sign, none, against, neverPaid } = DAY_TEXTS[kind];
  const rules = kind === 'loss' ? findings.lossRules : findings.profitRules;
  const untested = untestedLine(findings);
  if (untested) return untested;
  const pays = payingDayRule(rules);
  const reason = pays
    ? `stopping at ${signedR(sign * pays.limit)} made ${signedR(pays.total - (rules.rows[0]?.total ?? 0))} more than ${against}`
    : neverPaid;
  const why = `Why: ${reason}${pays && limit === null ? NOT_BETTER : ''}.`;
  if (limit === null) return { value: none, why };
  const money = inMoney(sign * limit, findings.usualRisk);
  return {
    value: `Stop for the day at ${signedR(sign * limit)}`,
    money: money === '' ? undefined : `${money} at your usual risk`,
    why,
  };
}

function partialLine(rule: PlanRules['partial'], findings: Findings): Line {
  const untested = untestedLine(findings);
  if (untested) return untested;
  const pays = findings.partial;
  const value = rule ? `Take ${wholePercent(rule.share)} off at +${rText(rule.atR)}R` : 'As you traded';
  if (!pays) return { value, why: "Why: taking some off early wouldn't have paid more." };
  const gain = `made ${signedR(pays.total - pays.none)} more than as you traded`;
  return {
    value,
    why: `Why: ${wholePercent(pays.share)} off at +${rText(pays.atR)}R ${gain}${rule ? '' : NOT_BETTER}.`,
  };
}

/** For rules in R while too few trades have one to try them. */
function untestedLine({ measured, minTrades }: Findings): Line | null {
  const lacking = tradesLacking(measured, minTrades);
  return lacking === null ? null : { value: 'Not tested', why: `Needs ${lacking}.` };
}
