import type { Account } from '../../../../shared/accounts/accounts';
import { propStatus } from '../../../../shared/prop/propStatus';
import { sumOf } from '../../../../shared/stats/average';
import { entryDay } from '../../../../shared/time/tradingDay';
import { netPnl } from '../../../../shared/trades/risk';
import type { StoredTrade } from '../../../../shared/trades/trade';
import { compareText } from '../../../../shared/values/compareText';
import { groupBy } from '../../../../shared/values/groupBy';
import { roundCents } from '../../../../shared/values/money';
import { ownEntry } from '../../../../shared/values/ownEntry';

/** One line of the card: a prop firm, or an account that belongs to none. */
export type DailyCardGroup = {
  name: string;
  net: number;
  /** Of the accounts that traded on the day. */
  accounts: number;
  /** Those among them that trade practice money. */
  simulated: number;
  /** A data URL. */
  logo?: string;
};

export type DailyCardData = {
  day: string;
  net: number;
  trades: number;
  /** Of the accounts that traded on the day, after it. */
  balance: number;
  accounts: number;
  groups: DailyCardGroup[];
};

type AccountInfo = Pick<Account, 'name' | 'displayName' | 'initialBalance' | 'prop'>;

/** The day's result from its trades; the balances count every trade of the journal, whatever the page's filter hides. */
export function dailyCard(
  day: string,
  dayTrades: readonly StoredTrade[],
  allTrades: readonly StoredTrade[],
  accounts: readonly AccountInfo[],
  logos: Readonly<Record<string, string>>,
): DailyCardData {
  const infos = new Map(accounts.map((account) => [account.name, account]));
  const traded = groupBy(dayTrades, ({ account }) => account);
  const history = groupBy(
    allTrades.filter((trade) => traded.has(trade.account) && entryDay(trade) <= day),
    ({ account }) => account,
  );
  const balances = [...traded.keys()].map((name) => balanceAfter(day, infos.get(name), history.get(name) ?? []));

  const groups = new Map<string, DailyCardGroup>();
  for (const name of [...traded.keys()].sort(compareText)) {
    const trades = traded.get(name) ?? [];
    const account = infos.get(name);
    const firm = account?.prop?.firm.trim() ?? '';
    const key = firm === '' ? `account:${name}` : `firm:${firm.toLowerCase()}`;
    const group = groups.get(key) ?? { name: firm || account?.displayName || name, net: 0, accounts: 0, simulated: 0 };
    groups.set(key, {
      ...group,
      net: group.net + totalOf(trades),
      accounts: group.accounts + 1,
      simulated: group.simulated + Number(trades.some(({ isSim }) => isSim)),
      logo: group.logo ?? ownEntry(logos, name),
    });
  }
  return {
    day,
    net: roundCents(totalOf(dayTrades)),
    trades: dayTrades.length,
    balance: roundCents(sumOf(balances)),
    accounts: traded.size,
    groups: [...groups.values()]
      .map((group) => ({ ...group, net: roundCents(group.net) }))
      .sort((a, b) => b.net - a.net || a.name.localeCompare(b.name)),
  };
}

/** As the account's own page has it; an account that is gone started at 0. */
function balanceAfter(day: string, account: AccountInfo | undefined, trades: readonly StoredTrade[]): number {
  const rules = account?.prop;
  if (!rules) return (account?.initialBalance ?? 0) + totalOf(trades);
  return propStatus({ ...rules, payouts: rules.payouts.filter(({ date }) => date <= day) }, trades).balance;
}

function totalOf(trades: readonly StoredTrade[]): number {
  return sumOf(trades.map(netPnl));
}
