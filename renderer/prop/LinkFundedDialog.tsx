/*
 * Lets the user pick the funded account that belongs to an evaluation, and hands its name to
 * `onLink`. The choice starts at the present link, and both Link and Unlink go through `link`,
 * which disables them while the call runs. A failed call enables them again and shows an error.
 * After success the dialog doesn't close itself: the owner has to take it away.
 */
import { ArrowRight } from 'lucide-react';
import { useId, useState } from 'react';
import type { Account } from '../../shared/accounts/accounts';
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import { Button } from '../kit/buttons/Button';
import { Dialog } from '../kit/dialogs/Dialog';
import { fundedChoices } from './fundedChoices';
import styles from './LinkFundedDialog.module.css';

type LinkFundedDialogProps = {
  evaluation: PropAccountReport;
  accounts: readonly Account[];
  reports: readonly PropAccountReport[];
  /** Links to the account of that name, or to none. */
  onLink: (funded: string | null) => Promise<void>;
  onClose: () => void;
};

/** Asks which funded account an evaluation became. */
export function LinkFundedDialog({ evaluation, accounts, reports, onLink, onClose }: LinkFundedDialogProps) {
  // Null when the evaluation has no link yet; then there is no Unlink button and no account is
  // preselected. Link needs a choice that differs from this one, so picking the present account
  // again leaves the button disabled.
  const current = evaluation.rules.fundedAccount;
  const [chosen, setChosen] = useState(current);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  // The shared name makes the radio buttons exclude each other across all the sections, and a
  // generated id keeps them apart from other groups on the page.
  const group = useId();
  // Worked out on each render, so accounts that arrive while the dialog is open join the list, and
  // `chosen` is kept. Accounts that are taken stay listed but can't be picked.
  const choices = fundedChoices(evaluation, accounts, reports);

  // Null removes the link. Cancel stays enabled during the call, but closing the dialog doesn't
  // stop a call that has begun.
  const link = (funded: string | null) => {
    setBusy(true);
    setError(null);
    // Only a rejected promise counts as failure here. On success `busy` stays true, so a second
    // submit by button isn't possible before the owner removes the dialog.
    onLink(funded).catch(() => {
      setBusy(false);
      setError('The accounts couldn’t be linked. Try again.');
    });
  };

  return (
    <Dialog
      title="Move to funded"
      onClose={onClose}
      onSubmit={() => link(chosen)}
      error={error}
      answers={
        <>
          {current !== null && (
            <Button className={styles.unlink} disabled={busy} onClick={() => link(null)}>
              Unlink
            </Button>
          )}
          <Button onClick={onClose}>Cancel</Button>
          <Button kind="primary" type="submit" disabled={busy || chosen === null || chosen === current}>
            Link
            <ArrowRight aria-hidden />
          </Button>
        </>
      }
    >
      <p className={styles.question}>
        Which funded account did <b>{evaluation.displayName}</b> become? The two are then reported together: cost,
        payouts, profit and days to the first payout.
      </p>
      {choices.length > 0 && (
        <div role="radiogroup" aria-label="Funded account" className={styles.choices}>
          {choices.map(({ title, list }) => (
            <section key={title} aria-label={title}>
              <h3>{title}</h3>
              {list.map(({ name, displayName, detail, isTaken }) => (
                <label key={name}>
                  <input
                    type="radio"
                    name={group}
                    checked={chosen === name}
                    disabled={isTaken}
                    onChange={() => setChosen(name)}
                  />
                  <span>
                    {displayName}
                    <small>{detail}</small>
                  </span>
                </label>
              ))}
            </section>
          ))}
        </div>
      )}
      <p className="muted">
        {choices.length > 0 ? 'Not in the list?' : 'No other accounts yet.'} Import the funded account's trades first,
        or add it in Settings → Accounts & commissions.
      </p>
    </Dialog>
  );
}
