import type { PropAccountReport } from '../../shared/prop/propAccountReports';

type Verdict = { text: string; tone?: 'gain' | 'fall' };

/** What an account has come to, in a word or two. */
export function verdictOf({ rules, status }: PropAccountReport): Verdict {
  if (status.breachDay !== null) return { text: 'Drawdown breached', tone: 'fall' };
  if (rules.phase === 'evaluation') {
    if (rules.fundedAccount !== null) return { text: 'Moved to funded', tone: 'gain' };
    if (status.ready || status.passedDay !== null) return { text: 'Passed', tone: 'gain' };
    return { text: 'In progress' };
  }
  // Without a smallest payout every check can be met with nothing to withdraw.
  const canWithdraw = (status.nextPayout?.available ?? 0) > 0;
  return status.ready && canWithdraw ? { text: 'Payout ready', tone: 'gain' } : { text: 'Not ready for payout' };
}
