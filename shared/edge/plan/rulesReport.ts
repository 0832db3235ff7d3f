import { formatCurrency, formatNumber, formatPercent, tradeCount } from '../../values/format';
import { signedR } from '../rTexts';
import type { DayRuleKind, DayRules } from '../simulation/dayRuleRows';
import type { EarlyExits } from '../simulation/earlyExits';
import type { SizingSuggestion } from '../sizing';
import type { StopAfter } from '../stopAfterRows';
import { type PayingPartial, payingDayRule, payingLimit } from './offers';
import { tradesLacking } from './riskLacking';
import { inMoney, type RiskLimit } from './riskLimit';
import { smallestRiskNote } from './smallestRiskNote';
import { earlyExitsNote, frequencyLacks, partialText } from './timingTexts';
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
  /** What a trade had at stake, in money. */
  averageRisk: number | null;
  /** What the smallest contract risks at the usual stop. */
  leastRisk: number | null;
  frequency: StopAfter;
  lossRules: DayRules;
  profitRules: DayRules;
  partial: PayingPartial | null;
  earlyExits: EarlyExits | null;
  /** What of it was tried in plans. */
  offers: PlanRules;
  /** The plan's figures stand beside its rules. */
  hasPlan: boolean;
  /** Writes a result in the page's unit. */
  format: (result: number) => string;
};

const LEFT_OUT = 'Not in this plan';
const NOT_TESTED = 'Not tested';
/** In place of a risk of 0. */
export const KEEP_RISK_SMALL = 'No sure edge yet: keep risk small';

/** Why a plan doesn't take up a rule that paid by itself: only what surely paid is tried in it. */
function whyLeftOut(offer: PlanRules[keyof PlanRules]): string {
  return offer === null ? 'but that may be chance' : "but it didn't make the plan better";
}

export function rulesReport(rules: PlanRules, findings: Findings): RuleLine[] {
  return [
    { term: 'Risk per trade', ...riskLine(rules.riskShare, findings) },
    { term: 'Trades a day', ...frequencyLine(rules.maxTradesPerDay, findings) },
    { term: 'Daily loss limit', ...dayLine('loss', rules, findings) },
    { term: 'Daily profit stop', ...dayLine('profit', rules, findings) },
    { term: 'Partials', ...partialLine(rules.partial, findings) },
  ];
}

type Line = Omit<RuleLine, 'term'>;

function riskLine(share: number, findings: Findings): Line {
  const { sizing, measured, minTrades, limit, averageRisk, leastRisk, hasPlan } = findings;
  if (!sizing) return { value: `Needs ${tradesLacking(measured, minTrades) ?? 'trades with a risk'}` };
  if (limit.noRoom) return { value: limit.noRoom };
  const { suggested, capped, chanceOfLimit, horizon } = sizing;
  if (suggested <= 0) return { value: KEEP_RISK_SMALL };
  const isUnknown = averageRisk === null || limit.riskUnit === 'size';
  const usual = isUnknown ? '' : `; you risked about ${formatCurrency(averageRisk)} a trade`;
  const loss = limit.isDaily ? `losing ${limit.text} in a day` : `falling ${limit.text} from a high`;
  const chance = `a ${formatPercent(chanceOfLimit)} chance of ${loss}`;
  // Such a chance alone would leave room for more.
  const ceiling = suggested < capped ? ', and your edge bears no more (half-Kelly)' : '';
  const why = `Why: ${chance} in the next ${formatNumber(horizon)} trades${ceiling}${usual}.`;
  if (share > 0) return { value: limit.riskOfTrade(suggested), why };
  // Who risks too much would take a mere "as you traded" for leave to go on.
  const value = `At most ${limit.moneyOfTrade(suggested)}`;
  const money = smallestRiskNote(suggested, limit, leastRisk) ?? undefined;
  return { value, money, why: hasPlan ? `${why} The figures here are at your own sizes.` : why };
}

function frequencyLine(limit: number | null, { frequency, minTrades, offers, format }: Findings): Line {
  const lacks = frequencyLacks(frequency, minTrades);
  if (lacks) return { value: NOT_TESTED, why: lacks };
  const pays = payingLimit(frequency);
  if (!pays) return { value: 'No limit found yet', why: 'Why: taking every trade paid best.' };
  const gain = format(pays.total - (frequency.rows.at(-1)?.total ?? 0));
  const reason = `Why: stopping after ${pays.limit} made ${gain} more than taking every trade`;
  return limit === null
    ? { value: LEFT_OUT, why: `${reason}, ${whyLeftOut(offers.maxTradesPerDay)}.` }
    : { value: `At most ${limit}`, why: `${reason}.` };
}

const DAY_TEXTS = {
  loss: {
    rule: 'dailyLossLimitR',
    sign: -1,
    against: 'no limit',
    neverPaid: 'no loss limit would have paid more than trading on',
  },
  profit: {
    rule: 'dailyProfitTargetR',
    sign: 1,
    against: 'trading on',
    neverPaid: 'no profit stop would have paid more than trading on',
  },
} as const;

function dayLine(kind: DayRuleKind, plan: PlanRules, findings: Findings): Line {
  const { rule, sign, against, neverPaid } = DAY_TEXTS[kind];
  const limit = plan[rule];
  const tried = kind === 'loss' ? findings.lossRules : findings.profitRules;
  const untested = untestedLine(findings);
  if (untested) return untested;
  const pays = payingDayRule(tried);
  if (!pays) return { value: 'None found yet', why: `Why: ${neverPaid}.` };
  const gain = signedR(pays.total - (tried.rows[0]?.total ?? 0));
  const reason = `Why: stopping at ${signedR(sign * pays.limit)} made ${gain} more than ${against}`;
  if (limit === null) return { value: LEFT_OUT, why: `${reason}, ${whyLeftOut(findings.offers[rule])}.` };
  return {
    value: `Stop for the day at ${signedR(sign * limit)}`,
    money: moneyOf(sign * limit, plan.riskShare, findings),
    why: `${reason}.`,
  };
}

function moneyOf(r: number, riskShare: number, { sizing, limit, averageRisk }: Findings): string | undefined {
  // Of the balance that the risk was suggested for: the plan's share is of another one.
  if (sizing && riskShare > 0) return `${inMoney(r, sizing.suggested * limit.balance)} at the plan's risk`;
  return averageRisk === null ? undefined : `${inMoney(r, averageRisk)} at your usual risk`;
}

function partialLine(rule: PlanRules['partial'], findings: Findings): Line {
  const untested = untestedLine(findings);
  if (untested) return untested;
  const { partial: pays, earlyExits } = findings;
  const value = rule ? `Take ${partialText(rule, earlyExits)}` : 'As you traded';
  const held = earlyExitsNote(earlyExits);
  if (!pays) return { value, why: `Why: taking some off early wouldn't have paid more.${held}` };
  const gain = `made ${signedR(pays.total - pays.none)} more than as you traded`;
  // A level that paid better, but that few reached, stands among the partials tried.
  const ending = rule
    ? `. Levels that fewer than ${tradeCount(findings.minTrades)} reached don't count`
    : `, ${whyLeftOut(findings.offers.partial)}`;
  return { value, why: `Why: ${partialText(pays, earlyExits)}${earlyExits ? ',' : ''} ${gain}${ending}.${held}` };
}

/** For rules in R while too few trades have one to try them. */
function untestedLine({ measured, minTrades }: Findings): Line | null {
  const lacking = tradesLacking(measured, minTrades);
  return lacking === null ? null : { value: NOT_TESTED, why: `Needs ${lacking}.` };
}
