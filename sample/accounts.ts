import { renameAccount, setAccountProp, setInitialBalance } from '../main/store/accounts';
import type { PropRules } from '../shared/prop/propRules';
import type { Sample } from './sample';

/** An account with the days on which the trader used it, and how: the money at risk in a trade, the share of wins. */
type SampleAccount = {
  account: string;
  isSim?: boolean;
  from: string;
  to: string;
  /** Share of the trades of that time. */
  share: number;
  risk: number;
  wins?: number;
};

const LIVE = { account: 'U4417', risk: 190 };

const ACCOUNTS: readonly SampleAccount[] = [
  { account: 'Sim1', isSim: true, from: '2025-04-14', to: '2025-05-16', share: 1, risk: 150 },
  { account: 'Sim1', isSim: true, from: '2026-03-02', to: '2026-03-13', share: 0.4, risk: 150 },
  { account: 'TW-25K-0881', from: '2025-10-06', to: '2025-10-24', share: 0.55, risk: 210, wins: 0.12 },
  { account: 'NG-50K-2207', from: '2025-11-10', to: '2025-12-19', share: 0.6, risk: 260, wins: 0.55 },
  { account: 'NG-PA-2207', from: '2026-01-12', to: '2026-06-10', share: 0.4, risk: 220, wins: 0.46 },
];

/** The account that a trade of the day was taken in. */
export function accountOn(day: string, random: () => number): Omit<SampleAccount, 'from' | 'to' | 'share'> {
  const luck = random();
  const used = ACCOUNTS.find(({ from, to, share }) => day >= from && day <= to && luck < share);
  if (!used) return LIVE;
  const { from: _from, to: _to, share: _share, ...account } = used;
  return account;
}

const NORTHGATE: PropRules = {
  firm: 'Northgate Funding',
  phase: 'evaluation',
  drawdownMode: 'eod',
  dailyLossBreaches: false,
  size: 50_000,
  drawdown: 2500,
  lockAt: 100,
  profitTarget: 3000,
  dailyLossLimit: 1000,
  maxContracts: 5,
  reducedContracts: null,
  consistencyPct: null,
  contractScaling: [],
  profitSplitPct: null,
  payoutCaps: [],
  minTradingDays: 5,
  minPayout: null,
  startDate: null,
  payouts: [],
  evaluationFee: 149,
  activationFee: 0,
  fundedAccount: 'NG-PA-2207',
};

/** Names, balances and the prop firms' rules. */
export function addAccounts({ journal }: Sample): void {
  const names = {
    U4417: 'Live 4417',
    'TW-25K-0881': 'Tidewater 25K',
    'NG-50K-2207': 'Northgate Eval 50K',
    'NG-PA-2207': 'Northgate Funded',
  };
  for (const [account, name] of Object.entries(names)) renameAccount(journal, account, name);
  const balances = { U4417: 25_000, Sim1: 50_000, 'TW-25K-0881': 25_000, 'NG-50K-2207': 50_000, 'NG-PA-2207': 50_000 };
  for (const [account, balance] of Object.entries(balances)) setInitialBalance(journal, account, balance);

  setAccountProp(journal, 'NG-50K-2207', NORTHGATE);
  setAccountProp(journal, 'NG-PA-2207', {
    ...NORTHGATE,
    phase: 'funded',
    profitTarget: null,
    consistencyPct: 40,
    profitSplitPct: 90,
    payoutCaps: [1500, 2000, 2500],
    minTradingDays: 8,
    minPayout: 500,
    payouts: [
      { date: '2026-03-20', amount: 900 },
      { date: '2026-05-08', amount: 1250 },
    ],
    evaluationFee: 0,
    activationFee: 139,
    fundedAccount: null,
  });
  setAccountProp(journal, 'TW-25K-0881', {
    ...NORTHGATE,
    firm: 'Tidewater',
    drawdownMode: 'intraday',
    size: 25_000,
    drawdown: 1500,
    profitTarget: 1500,
    dailyLossLimit: null,
    maxContracts: 2,
    evaluationFee: 97,
    fundedAccount: null,
  });
}
