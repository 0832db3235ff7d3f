import type { Account } from '../accounts/accounts';
import type { StoredTrade } from '../trades/trade';
import { liveReports, type PropAccountReport } from './propAccountReports';
import type { PropRules } from './propRules';
import { type RoomTone, shareOf, toneOf } from './room';

type LimitRoom = { room: number; limit: number; share: number };

/** What an account may still lose today. */
export type PropHealthRow = Pick<PropRules, 'phase' | 'size' | 'drawdownMode'> & {
  name: string;
  displayName: string;
  /** Today's result; null when the account hasn't traded today. */
  today: number | null;
  total: LimitRoom & { locked: boolean };
  daily: LimitRoom | null;
  tone: RoomTone;
  state: string;
  /** Failed today. */
  breached: boolean;
  /** Days that lost the daily limit. */
  limitDays: string[];
};

/** The accounts that are still in the game; no choice means all. */
export function propHealth(
  accounts: readonly Account[],
  trades: readonly StoredTrade[],
  chosen: readonly string[],
  today: string,
): PropHealthRow[] {
  // A passed evaluation carries no more risk: its funded account goes on for it.
  const inPlay = chosenAccounts(accounts, chosen).filter(({ prop }) => !isMovedOn(prop));
  return liveReports(inPlay, trades, today)
    .filter(({ status: { breachDay } }) => breachDay === null || breachDay === today)
    .map((report) => healthOf(report, today));
}

function isMovedOn(rules: PropRules | null): boolean {
  return rules?.phase === 'evaluation' && rules.fundedAccount !== null;
}

export function chosenAccounts<T extends Pick<Account, 'name'>>(
  accounts: readonly T[],
  chosen: readonly string[],
): readonly T[] {
  return chosen.length === 0 ? accounts : accounts.filter(({ name }) => chosen.includes(name));
}

function healthOf({ name, displayName, rules, status }: PropAccountReport, today: string): PropHealthRow {
  const { phase, size, drawdownMode, drawdown } = rules;
  const { room, locked } = status;
  const total = { room, limit: drawdown, share: shareOf(room, drawdown), locked };
  const daily = status.daily && {
    room: status.daily.room,
    limit: status.daily.limit,
    share: shareOf(status.daily.room, status.daily.limit),
  };
  const breached = status.breachDay !== null;
  return {
    name,
    displayName,
    phase,
    size,
    drawdownMode,
    today: status.days.find(({ day }) => day === today)?.pnl ?? null,
    total,
    daily,
    ...stateOf(breached, total, daily),
    breached,
    limitDays: status.dailyLimitDays.map(({ day }) => day),
  };
}

function stateOf(breached: boolean, total: LimitRoom, daily: LimitRoom | null): { state: string; tone: RoomTone } {
  if (breached) return { state: 'Breached today', tone: 'bad' };
  if (daily && daily.room <= 0) return { state: 'Daily loss limit reached', tone: 'bad' };
  const isDailyCloser = daily !== null && daily.share < total.share;
  const limit = isDailyCloser ? 'daily loss limit' : 'drawdown limit';
  const tone = toneOf(isDailyCloser ? daily.share : total.share);
  if (tone === 'good') return { state: 'Within limits', tone };
  return { state: `${tone === 'bad' ? 'Near' : 'Getting close to'} the ${limit}`, tone };
}
