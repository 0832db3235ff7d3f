import type { AccountRoom, DayRoom } from '../../prop/leastRoom';
import { formatCurrency, formatCurrencyWhole, formatPercent, formatRatio, wholePercent } from '../../values/format';
import type { InsightsPrefs } from './insightsPrefs';

/** Serves where the trades' accounts have no starting balance. */
export const DEFAULT_BALANCE = 50_000;
const HIGHEST_LIMIT = 0.99;
const DOLLAR_STEP = 50;

type LimitPrefs = Pick<InsightsPrefs, 'drawdownLimit' | 'drawdownUnit' | 'drawdownDollars'>;

/** How much may be lost, and the risks that follow from it, in the trader's unit. Risks come as shares of the balance. */
export type RiskLimit = {
  balance: number;
  /** What the risks are told in: amounts, shares of an unknown balance, or parts of the size that the trader has now. */
  riskUnit: 'money' | 'balance' | 'size';
  /** "EOD-1 can still lose $1,000.00", if it goes by an account. */
  reason: string | null;
  /** Of the balance. */
  share: number;
  /** "10%" */
  short: string;
  /** "10% of the balance" */
  text: string;
  /** It is what a single day may lose, not a fall of any length. */
  isDaily: boolean;
  riskText: (share: number) => string;
  /** The same risk the other way round, or the account that it goes by; empty when there is nothing to add. */
  riskNote: (share: number) => string;
  /** "1.25% of the balance ($625 of $50,000.00)" */
  riskOfTrade: (share: number) => string;
  /** "$625 a trade (1.25% of $50,000.00)", whatever the unit, as far as the balance is known. */
  moneyOfTrade: (share: number) => string;
  /** "EOD-1 has no room left", which stands in place of any risk. */
  noRoom: string | null;
};

/** By the limit that the trader typed, unless an account can still lose less than that before it fails. */
export function riskLimit(prefs: LimitPrefs, known: number | null, least: AccountRoom | null = null): RiskLimit {
  const { drawdownUnit, drawdownLimit, drawdownDollars } = prefs;
  const inPercent = drawdownUnit === 'percent';
  // A share of an unknown balance may be any amount.
  const typed = inPercent ? drawdownLimit * (known ?? Number.POSITIVE_INFINITY) : drawdownDollars;
  if (least && least.room < typed) return limitOfRoom(least, known);
  return inPercent ? limitInPercent(drawdownLimit, known) : limitInDollars(drawdownDollars, known);
}

function limitInPercent(share: number, known: number | null): RiskLimit {
  const { balance, moneyOfTrade } = limitInDollars(0, known);
  const riskNote = (risk: number) =>
    known === null ? '' : `${wholeDollars(known * risk)} of ${formatCurrency(known)}`;
  const riskOfTrade = (risk: number) =>
    `${riskPercent(risk)} of the balance${known === null ? '' : ` (${riskNote(risk)})`}`;
  return {
    balance,
    riskUnit: known === null ? 'balance' : 'money',
    reason: null,
    share,
    short: wholePercent(share),
    text: `${wholePercent(share)} of the balance`,
    isDaily: false,
    riskText: riskPercent,
    riskNote,
    riskOfTrade,
    moneyOfTrade: known === null ? riskOfTrade : moneyOfTrade,
    noRoom: null,
  };
}

function limitInDollars(dollars: number, known: number | null, reason: string | null = null): RiskLimit {
  const balance = known ?? DEFAULT_BALANCE;
  const share = dollarShare(dollars, balance);
  const ofBalance = `of ${formatCurrency(balance)}`;
  const riskText = (risk: number) => wholeDollars(balance * risk);
  const riskNote = (risk: number) =>
    reason ?? `${riskPercent(risk)} ${ofBalance}${known === null ? ' (default balance)' : ''}`;
  const riskOfTrade = (risk: number) => `${riskText(risk)} a trade (${riskNote(risk)})`;
  const short = formatCurrency(dollars);
  return {
    balance,
    riskUnit: 'money',
    reason,
    share,
    short,
    text: reason ? short : `${short} (${formatPercent(share)} ${ofBalance})`,
    isDaily: false,
    riskText,
    riskNote,
    riskOfTrade,
    moneyOfTrade: riskOfTrade,
    noRoom: null,
  };
}

function limitOfRoom({ displayName, room, isNew }: AccountRoom, known: number | null): RiskLimit {
  const limit = limitInDollars(room, known, `${displayName} can ${isNew ? '' : 'still '}lose ${formatCurrency(room)}`);
  return { ...limit, noRoom: room > 0 ? null : `${displayName} has no room left` };
}

/** By what an account may lose in a day before it fails. */
export function dailyLimit({ displayName, room }: DayRoom, known: number | null): RiskLimit {
  const limit = limitInDollars(room, known, `${displayName} can lose ${formatCurrency(room)} in a day`);
  return { ...limit, isDaily: true };
}

/** Of the balance, and never all of it. */
export function dollarShare(dollars: number, balance: number): number {
  return Math.min(dollars / balance, HIGHEST_LIMIT);
}

/** The same limit in the other unit. */
export function inDrawdownUnit(
  prefs: LimitPrefs,
  unit: LimitPrefs['drawdownUnit'],
  { balance }: Pick<RiskLimit, 'balance'>,
): LimitPrefs {
  if (unit === prefs.drawdownUnit) return prefs;
  if (unit === 'dollars') {
    const dollars = Math.round((prefs.drawdownLimit * balance) / DOLLAR_STEP) * DOLLAR_STEP;
    return { ...prefs, drawdownUnit: unit, drawdownDollars: Math.max(DOLLAR_STEP, dollars) };
  }
  const percent = Math.round((prefs.drawdownDollars / balance) * 100) / 100;
  return { ...prefs, drawdownUnit: unit, drawdownLimit: Math.min(0.5, Math.max(0.01, percent)) };
}

/** Risks are small shares of the balance: with one decimal, 0.45% would read as a tenth less than its money. */
function riskPercent(share: number): string {
  return `${formatRatio(share * 100)}%`;
}

/** "about -$300" for so many R. */
export function inMoney(r: number, risk: number): string {
  return `about ${wholeDollars(r * risk)}`;
}

function wholeDollars(amount: number): string {
  return formatCurrencyWhole(Math.round(amount) + 0);
}
