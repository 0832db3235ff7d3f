import type { PropTrade } from '../accounts/accounts';
import { byEntry } from '../trades/entryOrder';
import { netPnl } from '../trades/risk';
import { roundCents } from '../values/money';
import { countedTrades } from './countedTrades';
import { cycleOf, type PropCycle } from './cycle';
import { passesEvaluation } from './cycleRules';
import { type NextPayout, payoutAt, withdrawableProfit } from './payouts';
import { type PropCheck, propChecks } from './propChecks';
import type { PropRules } from './propRules';
import { type ContractBreach, type DayRoom, type PropDay, replayAccount } from './replayAccount';
import { reachesDailyLimit } from './runningAccount';

type PropTrading = {
  trades: number;
  /** Trades with a net result above 0, whatever the breakeven tolerance. */
  wins: number;
  grossPnl: number;
  commissions: number;
  netPnl: number;
  wonPnl: number;
  lostPnl: number;
};

export type PropStatus = {
  balance: number;
  /** Above the size, payouts taken out. */
  profit: number;
  threshold: number;
  /** What is left above the threshold: nothing below it, nor once the account has failed. */
  room: number;
  /** Today's deepest loss, and what can still be lost before the daily limit; null without one. */
  daily: { lost: number; limit: number; room: number } | null;
  /** The threshold has stopped rising. */
  locked: boolean;
  /** The first day on which the account failed. */
  breachDay: string | null;
  closest: DayRoom | null;
  days: PropDay[];
  /** Days that lost the daily limit, whether that fails the account or not. */
  dailyLimitDays: { day: string; loss: number }[];
  cycle: PropCycle;
  contractBreaches: ContractBreach[];
  checks: PropCheck[];
  /** Every check is met. */
  ready: boolean;
  trading: PropTrading;
  firstDay: string | null;
  lastDay: string | null;
  /** Of a funded account that hasn't failed. */
  nextPayout: NextPayout | null;
  /** Of an evaluation: the day it was passed. */
  passedDay: string | null;
};

/** Where an account stands after its trades, in any order, under its firm's rules. */
export function propStatus(
  rules: PropRules,
  trades: readonly PropTrade[],
  showDay: (day: string) => string = (day) => day,
  today?: string,
): PropStatus {
  const counted = countedTrades(rules, trades).toSorted(byEntry);
  const { account, days, contractBreaches, closest, drawdownBreach } = replayAccount(rules, counted);
  const { balance, threshold, lock } = account;
  const profit = roundCents(balance - rules.size);

  const dailyLimitDays = days
    .map((day) => ({ day: day.day, loss: lossOf(day) }))
    .filter(({ loss }) => reachesDailyLimit(rules, loss));
  const dailyBreach = rules.dailyLossBreaches ? (dailyLimitDays[0]?.day ?? null) : null;
  const breachDay = earlier(drawdownBreach, dailyBreach);
  // A failed account has nothing left to trade with, whatever it made afterwards.
  const room = breachDay === null ? Math.max(0, roundCents(balance - threshold)) : 0;
  const cycle = cycleOf(rules, days, contractBreaches);
  // A static threshold leaves room for the profit of before the last payout, too.
  const earned = rules.drawdownMode === 'static' ? profit : cycle.profit;
  const withdrawable = withdrawableProfit(rules, earned, room);
  const checks = propChecks(
    rules,
    { balance, profit, room, earned, withdrawable, cycle, drawdownBreach, dailyBreach },
    showDay,
  );

  return {
    balance,
    profit,
    threshold: roundCents(threshold),
    room,
    daily: dailyRoom(
      rules,
      room,
      days.find(({ day }) => day === today),
    ),
    locked: roundCents(threshold - lock) >= 0,
    breachDay,
    closest,
    days,
    dailyLimitDays,
    cycle,
    contractBreaches,
    checks,
    ready: checks.every(({ ok }) => ok),
    trading: tradingOf(counted),
    firstDay: days[0]?.day ?? null,
    lastDay: days.at(-1)?.day ?? null,
    nextPayout:
      rules.phase === 'funded' && breachDay === null
        ? payoutAt(rules, rules.payouts.length + 1, balance, withdrawable)
        : null,
    passedDay: passedDay(rules, days, breachDay),
  };
}

/** From the day's opening balance to its lowest point. */
function lossOf({ balance, pnl, low }: PropDay): number {
  return Math.max(0, roundCents(balance - pnl - low));
}

function earlier(a: string | null, b: string | null): string | null {
  if (a === null || b === null) return a ?? b;
  return a < b ? a : b;
}

function passedDay(rules: PropRules, days: readonly PropDay[], breachDay: string | null): string | null {
  let bestPnl = 0;
  for (const [place, { day, pnl, balance }] of days.entries()) {
    bestPnl = Math.max(bestPnl, pnl);
    const soFar = { tradingDays: place + 1, profit: roundCents(balance - rules.size), bestPnl };
    if ((breachDay === null || day < breachDay) && passesEvaluation(rules, soFar)) return day;
  }
  return null;
}

function dailyRoom(rules: PropRules, room: number, today: PropDay | undefined): PropStatus['daily'] {
  const limit = rules.dailyLossLimit;
  if (limit === null) return null;
  const lost = today ? lossOf(today) : 0;
  // The limit counts from the day's open, so winners add to it; once reached, it ends the day.
  const left = reachesDailyLimit(rules, lost) ? 0 : limit + (today?.pnl ?? 0);
  return { lost, limit, room: roundCents(Math.min(left, room)) };
}

function tradingOf(trades: readonly PropTrade[]): PropTrading {
  let [wins, gross, commissions, won, lost] = [0, 0, 0, 0, 0];
  for (const trade of trades) {
    const net = netPnl(trade);
    gross += trade.grossPnl;
    commissions += trade.commission;
    if (net > 0) {
      wins += 1;
      won += net;
    } else {
      lost += net;
    }
  }
  const grossPnl = roundCents(gross);
  const paid = roundCents(commissions);
  return {
    trades: trades.length,
    wins,
    grossPnl,
    commissions: paid,
    netPnl: roundCents(grossPnl - paid),
    wonPnl: roundCents(won),
    lostPnl: roundCents(lost),
  };
}
