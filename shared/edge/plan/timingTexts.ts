import {
  formatCurrencyWhole,
  formatNumber,
  formatPercent,
  formatR,
  formatRatio,
  plural,
  tradeCount,
  wholePercent,
} from '../../values/format';
import { rText, signedR } from '../rTexts';
import type { DayRuleKind, DayRules } from '../simulation/dayRuleRows';
import type { EarlyExits } from '../simulation/earlyExits';
import type { PartialExit } from '../simulation/partialExit';
import type { PartialTable } from '../simulation/partialRows';
import type { SizingSuggestion } from '../sizing';
import type { StopAfter } from '../stopAfterRows';
import { type PayingPartial, payingDayRule, payingLimit, payingPartial } from './offers';
import { inMoney, type RiskLimit } from './riskLimit';

/** What a limit on the trades of a day needs before anything tells for or against it; null when it's there. */
export function frequencyLacks({ rows }: StopAfter, minTrades: number): string | null {
  const trades = rows.at(-1)?.trades ?? 0;
  return trades < minTrades ? `Needs at least ${tradeCount(minTrades)}.` : null;
}

/** How often to trade. */
export function frequencyNote(frequency: StopAfter, minTrades: number, format: (result: number) => string): string {
  const note = 'Your total had you stopped after the first 1, 2, 3 … trades each day.';
  const lacks = frequencyLacks(frequency, minTrades);
  if (lacks) return `${note} ${lacks}`;
  const pays = payingLimit(frequency);
  if (!pays) return `${note} Taking every trade paid best.`;
  const every = format(frequency.rows.at(-1)?.total ?? 0);
  return `${note} Stopping after ${pays.limit} would have made ${format(pays.total)} instead of ${every}.`;
}

/** "−1.5R", "No limit". */
export function dayLimitText(kind: DayRuleKind, limit: number | null): string {
  return limit === null ? 'No limit' : signedR(signed(kind, limit));
}

/** " (about -$300)" after a limit, or nothing while no risk is known. */
export function dayLimitMoney(kind: DayRuleKind, limit: number | null, averageRisk: number | null): string {
  return limit === null || averageRisk === null ? '' : ` (${inMoney(signed(kind, limit), averageRisk)})`;
}

function signed(kind: DayRuleKind, limit: number): number {
  return kind === 'loss' ? -limit : limit;
}

/** What stopping for the day would have done. */
export function dayRuleNote(kind: DayRuleKind, rules: DayRules, averageRisk: number | null): string {
  const way = kind === 'loss' ? 'down' : 'up';
  const note = `Your total in R had you stopped for the day once its trades were ${way} this much.`;
  const pays = payingDayRule(rules);
  if (!pays) return `${note} No ${kind === 'loss' ? 'limit' : 'stop'} would have paid more than trading on.`;
  const limit = dayLimitText(kind, pays.limit) + dayLimitMoney(kind, pays.limit, averageRisk);
  const none = signedR(rules.rows[0]?.total ?? 0);
  const stopped = plural(pays.stoppedDays, 'day');
  return `${note} Stopping at ${limit} paid best: ${signedR(pays.total)} instead of ${none}, ended early on ${stopped}.`;
}

/** What a partial exit asks besides of who takes some off early anyway: it takes the place of what left first. */
function besides(share: number, early: EarlyExits | null): string {
  if (!early) return '';
  return share >= early.share ? ', and nothing before' : ', and the rest as you did';
}

/** "50% off at +1.25R" */
export function partialText({ share, atR }: PartialExit, early: EarlyExits | null): string {
  return `${wholePercent(share)} off at +${rText(atR)}R${besides(share, early)}`;
}

/** What came of taking some off early, after another sentence; nothing for who never did. */
export function earlyExitsNote(early: EarlyExits | null): string {
  if (!early) return '';
  const gain = early.missed < 0 ? `${rText(-early.missed)}R less` : `${signedR(early.missed)} more`;
  return ` Taking nothing off early would have made ${gain}.`;
}

/** Where taking the trader's own share off paid. */
export function partialNote(share: number, table: PartialTable, early: EarlyExits | null): string {
  const trades = `over ${tradeCount(table.trades)}`;
  const none = signedR(table.none);
  const held = earlyExitsNote(early);
  const pays = payingPartial([{ share, table }], share);
  if (!pays) return `No level that was reached paid more than as you traded (${none} ${trades}).${held}`;
  const gain = signedR(pays.total - pays.none);
  const level = `${rText(pays.atR)}R${besides(share, early)}${early ? ',' : ''}`;
  return `${level} paid best: ${signedR(pays.total)} ${trades}, ${gain} more than as you traded (${none}).${held}`;
}

/** What came of all shares tried. */
export function partialsTried(shares: readonly number[], pays: PayingPartial | null): string {
  const best = pays
    ? `best is ${wholePercent(pays.share)} off at ${rText(pays.atR)}R (${signedR(pays.total - pays.none)}).`
    : 'none paid more than as you traded.';
  const source = "From each trade's best open profit (MFE); a 1-lot can't be split, so it stays whole.";
  return `Tried ${shares.map(wholePercent).join(', ')}: ${best} ${source}`;
}

/** What holds the suggested risk besides Kelly's formula. */
export function capName({ isDaily }: RiskLimit): string {
  return isDaily ? 'Daily-loss-capped' : 'Drawdown-capped';
}

/** How likely the limit is reached, and at which risk: where none is suggested, that of who goes on as before. */
export function limitChance(
  { suggested, chanceOfLimit, chanceAsTraded }: SizingSuggestion,
  { balance, riskUnit }: RiskLimit,
  averageRisk: number | null,
): { chance: number; risk: string } {
  if (suggested > 0 || riskUnit === 'balance' || averageRisk === null) {
    return { chance: chanceOfLimit, risk: 'the suggested risk' };
  }
  const risk = riskUnit === 'size' ? 'your present size' : `your usual ${formatCurrencyWhole(averageRisk)} a trade`;
  return { chance: chanceAsTraded(averageRisk / balance), risk };
}

type SizingLine = { label: string; value: string; hint?: string };

/** How the suggested risk came about. */
export function sizingLines(sizing: SizingSuggestion, limit: RiskLimit): SizingLine[] {
  const { capped, halfKelly, averageR, drawdownR, confidence, horizon, trades, luck, winRate, payoff, kelly } = sizing;
  const ratio = payoff === null ? '—' : formatRatio(payoff);
  const runs = `In ${wholePercent(confidence)} of 2,000 runs of ${formatNumber(horizon)} trades drawn from your ${formatNumber(trades)}`;
  const worst = limit.isDaily ? "the worst day's loss" : 'the largest fall';
  return [
    {
      label: capName(limit),
      value: limit.riskText(capped),
      hint: `${runs}, ${worst} stayed under ${formatRatio(drawdownR)}R; at this risk that's ${limit.text}.`,
    },
    {
      label: 'Half-Kelly',
      value: limit.riskText(halfKelly),
      hint: `Kelly, each result ${formatR(luck)} lower: win rate ${formatPercent(winRate)}, average win ÷ average loss ${ratio} → ${formatPercent(kelly)}; half of it for safety. A ceiling, not a target.`,
    },
    { label: 'Average R per trade', value: `${formatRatio(averageR)}R`, hint: 'Net R: after commissions.' },
    { label: limit.isDaily ? 'Bad-case day' : 'Bad-case drawdown', value: `${formatRatio(drawdownR)}R` },
  ];
}
