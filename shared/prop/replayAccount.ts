import type { PropTrade } from '../accounts/accounts';
import { entryDay } from '../time/tradingDay';
import { netPnl } from '../trades/risk';
import { groupBy } from '../values/groupBy';
import { roundCents } from '../values/money';
import { contractLimit, fullSizeContracts } from './contractLimit';
import { sortedPayouts } from './payouts';
import type { PropRules } from './propRules';
import { closeDay, closeTrade, openDay, payOut, type RunningAccount, reach, startAccount } from './runningAccount';

export type PropDay = {
  day: string;
  pnl: number;
  /** At the close, before a payout of the same day. */
  balance: number;
  /** In force during the day; with an intraday drawdown the one after the last trade. */
  threshold: number;
  /** The lowest point, open losses included. */
  low: number;
  trades: number;
};

/** A trade over the contract limit, counted in full-size contracts. */
export type ContractBreach = {
  tradeId: number;
  entryTime: string;
  symbol: string;
  quantity: number;
  fullSize: number;
  limit: number;
};

export type DayRoom = { room: number; day: string };

type Replay = {
  /** After the last trade and every payout. */
  account: RunningAccount;
  days: PropDay[];
  contractBreaches: ContractBreach[];
  /** The day that came nearest the threshold; the earliest of equal days. */
  closest: DayRoom | null;
  /** The first day that went below the threshold. */
  drawdownBreach: string | null;
};

// Fractions of contracts from micros carry floating-point noise.
const CONTRACT_NOISE = 1e-9;

/** Plays an account's counted trades, first entry first, against the drawdown and the contract limit. */
export function replayAccount(rules: PropRules, trades: readonly PropTrade[]): Replay {
  const account = startAccount(rules);
  const replay: Replay = { account, days: [], contractBreaches: [], closest: null, drawdownBreach: null };
  const payouts = sortedPayouts(rules);
  let paid = 0;
  const payUntil = (day?: string) => {
    for (let next = payouts[paid]; next && (day === undefined || next.date < day); next = payouts[paid]) {
      payOut(account, next.amount);
      paid += 1;
    }
  };

  for (const [day, dayTrades] of groupBy(trades, entryDay)) {
    // A payout leaves after the trades of its own day.
    payUntil(day);
    openDay(account);
    const thresholdAtOpen = account.threshold;
    for (const trade of dayTrades) {
      const breach = contractBreach(rules, account.balance, trade);
      if (breach) replay.contractBreaches.push(breach);
      reach(account, rules, account.balance + Math.min(0, trade.maxOpenLoss));
      closeTrade(account, rules, netPnl(trade), trade.maxOpenProfit);
      reach(account, rules, account.balance);
    }
    const { balance, open, low, room } = account;
    const threshold = rules.drawdownMode === 'intraday' ? account.threshold : thresholdAtOpen;
    closeDay(account, rules);

    if (room < 0) replay.drawdownBreach ??= day;
    if (!replay.closest || room < replay.closest.room) replay.closest = { room, day };
    replay.days.push({
      day,
      pnl: roundCents(balance - open),
      balance,
      threshold: roundCents(threshold),
      low: roundCents(low),
      trades: dayTrades.length,
    });
  }
  payUntil();
  return replay;
}

function contractBreach(rules: PropRules, balance: number, trade: PropTrade): ContractBreach | null {
  const limit = contractLimit(rules, balance);
  if (limit === null) return null;
  const { id: tradeId, entryTime, symbol, quantity } = trade;
  const fullSize = fullSizeContracts(symbol, quantity);
  return fullSize > limit + CONTRACT_NOISE ? { tradeId, entryTime, symbol, quantity, fullSize, limit } : null;
}
