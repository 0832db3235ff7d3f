/*
 * Spreads the sample trades over several accounts and writes the names, balances and prop rules of
 * these accounts to the journal. `accountOn` picks an account for one trade from the day, the
 * results so far and a random draw, and stores nothing. `addAccounts` does the writing. The two
 * are tied only by the account codes, so a code changed in one place has to change in the others.
 */
import { renameAccount, setAccountProp, setInitialBalance } from '../main/store/accounts/accounts';
import { setPropPresets } from '../main/store/settings';
import { presetRulesFrom } from '../shared/prop/presetRules';
import type { PropRules } from '../shared/prop/propRules';
import type { Sample } from './sample';

/** How the trader uses an account: the money at risk in a trade, and the share of wins where it isn't the usual one. */
type AccountUse = { account: string; isSim?: boolean; risk: number; wins?: number };

type Stint = AccountUse & {
  from: string;
  to: string;
  /** Share of the trades of that time. */
  share: number;
  /** Results at which the trader is done with the account: broken, or passed. */
  ends?: { low: number; high: number };
};

/**
 * Takes the trades that no stint claims, so it needs neither dates nor a share.
 */
const LIVE: AccountUse = { account: 'U4417', risk: 190 };

/**
 * The order counts, because the first open stint wins. NG-PA-2207 and NG-50K-2655 overlap from
 * 2026-05-11 on.
 */
const STINTS: readonly Stint[] = [
  { account: 'Sim1', isSim: true, risk: 150, from: '2025-04-14', to: '2025-05-16', share: 1 },
  { account: 'Sim1', isSim: true, risk: 150, from: '2026-03-02', to: '2026-03-13', share: 0.4 },
  {
    account: 'TW-25K-0881',
    risk: 250,
    wins: 0.1,
    from: '2025-10-06',
    to: '2025-10-31',
    share: 0.55,
    ends: { low: -1350, high: 1500 },
  },
  {
    account: 'NG-50K-2207',
    risk: 170,
    wins: 0.58,
    from: '2025-11-10',
    to: '2025-12-19',
    share: 0.6,
    ends: { low: -2500, high: 3000 },
  },
  { account: 'NG-PA-2207', risk: 230, wins: 0.52, from: '2026-01-12', to: '2026-06-10', share: 0.4 },
  { account: 'NG-50K-2655', risk: 210, wins: 0.48, from: '2026-05-11', to: '2026-06-10', share: 0.7 },
];

/** The account that the day's next trade is taken in; `results` are those of the accounts until then. */
export function accountOn(day: string, results: ReadonlyMap<string, number>, random: () => number): AccountUse {
  // One draw serves all stints. On 2026-05-20 a draw of 0.3 gives NG-PA-2207, 0.5 is past its
  // share of 0.4 and gives NG-50K-2655, and 0.8 falls through to the live account.
  const luck = random();
  const isOpen = ({ account, from, to, share, ends }: Stint) => {
    // An account without trades counts as 0, which lies between both ends, so its stint can begin.
    const result = results.get(account) ?? 0;
    // ISO dates compare correctly as text, and both the first and the last day count. The ends
    // themselves are outside: at exactly 1500 the account TW-25K-0881 takes no more trades.
    return day >= from && day <= to && luck < share && (!ends || (result > ends.low && result < ends.high));
  };
  return STINTS.find(isOpen) ?? LIVE;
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

/**
 * Whatever isn't named here comes from the rules above, so a change there reaches this firm too.
 * `fundedAccount` has to be cleared, or it would point at the other firm's account.
 */
export const TIDEWATER: PropRules = {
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
};

/** Names, balances and the prop firms' rules. */
export function addAccounts({ journal }: Sample): void {
  const names = {
    U4417: 'Live 4417',
    'TW-25K-0881': 'Tidewater 25K',
    'NG-50K-2207': 'Northgate Eval 50K',
    'NG-PA-2207': 'Northgate Funded',
    'NG-50K-2655': 'Northgate Eval 2',
  };
  for (const [account, name] of Object.entries(names)) renameAccount(journal, account, name);
  const balances = {
    U4417: 25_000,
    Sim1: 50_000,
    'TW-25K-0881': 25_000,
    'NG-50K-2207': 50_000,
    'NG-PA-2207': 50_000,
    'NG-50K-2655': 50_000,
  };
  for (const [account, balance] of Object.entries(balances)) setInitialBalance(journal, account, balance);

  setAccountProp(journal, 'NG-50K-2207', NORTHGATE);
  // Same rules, but only the first evaluation leads to the funded account.
  setAccountProp(journal, 'NG-50K-2655', { ...NORTHGATE, fundedAccount: null });
  // Size, drawdown and the daily loss limit carry over from the evaluation; its fee is set to 0 so
  // that it isn't carried over as well.
  const funded: PropRules = {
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
  };
  setAccountProp(journal, 'NG-PA-2207', funded);
  // Northgate's preset is made from both phases, Tidewater's from the evaluation alone.
  const presets = { northgate: presetRulesFrom(NORTHGATE, funded), tidewater: presetRulesFrom(TIDEWATER) };
  setPropPresets(journal, [
    { id: 'northgate', name: NORTHGATE.firm, rules: presets.northgate },
    { id: 'tidewater', name: TIDEWATER.firm, rules: presets.tidewater },
  ]);
  setAccountProp(journal, 'TW-25K-0881', TIDEWATER);
}
