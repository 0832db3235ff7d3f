/*
 * Fills the page while there are no prop accounts; its button only calls `onSetUp`, with which
 * `PropAccounts` opens the account settings.
 */
import { ShieldCheck } from 'lucide-react';
import { Button } from '../kit/buttons/Button';
import { EmptyState } from '../kit/messages/EmptyState';

export function NoPropAccounts({ onSetUp }: { onSetUp: () => void }) {
  const setUp = (
    <Button kind="primary" onClick={onSetUp}>
      Set up a prop account
    </Button>
  );
  return (
    <EmptyState icon={ShieldCheck} title="No prop firm accounts yet." action={setUp}>
      Open an account in Settings → Accounts & commissions and turn on Prop firm account to track its drawdown, target
      and payout rules here.
    </EmptyState>
  );
}
