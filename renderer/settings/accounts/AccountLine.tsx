/*
 * Draws one account as a folded line with its logo, name, initial balance, Sim tick and the
 * buttons to rename or delete it. Edits go out as commands through runCommand, and what is shown
 * comes back in through the account prop. The line itself only remembers whether the name is being
 * edited and whether deletion is being asked about.
 */
import { Pencil, Trash2 } from 'lucide-react';
import { useState } from 'react';
import type { AccountLogos } from '../../../shared/accounts/accountLogos';
import { type Account, MAX_ACCOUNT_NAME_LENGTH } from '../../../shared/accounts/accounts';
import { formatCurrency, tradeCount } from '../../../shared/values/format';
import { IconButton } from '../../kit/buttons/IconButton';
import { TickLine } from '../../kit/choices/TickLine';
import { Question } from '../../kit/dialogs/Question';
import { SavedField } from '../../kit/fields/SavedField';
import { startHere } from '../../kit/focus/startHere';
import styles from './AccountLine.module.css';
import { AccountLogo } from './AccountLogo';
import type { RunAccountCommand } from './cardProps';
import { FoldedLine, type LinePart } from './FoldedLine';
import { readBalance } from './texts';

type AccountLineProps = {
  account: Account;
  logo: string | undefined;
  /**
   * Gets the logos as AccountLogo receives them after a save; this line only passes the handler
   * on.
   */
  onLogos: (logos: AccountLogos) => void;
  runCommand: RunAccountCommand;
  /**
   * Finished text that opens the facts, before the number of trades and the balance.
   */
  rateFacts: string;
  parts: readonly LinePart[];
};

export function AccountLine({ account, logo, onLogos, runCommand, rateFacts, parts }: AccountLineProps) {
  // Each command finds its account by name, which a rename leaves alone: only displayName changes.
  // The balance is marked "before payouts" only when the account has prop rules with at least one
  // payout.
  const { name, displayName, trades, prop } = account;
  // The firm's balance, on the page of the prop accounts, has them taken out.
  const paidOut = prop && prop.payouts.length > 0 ? ' before payouts' : '';
  // Swaps the bold name for a text field, until the field reports its end.
  const [isRenaming, setRenaming] = useState(false);
  // The bin only opens the question; the delete command is sent by its answer, and cancelling
  // sends nothing.
  const [isDeleting, setDeleting] = useState(false);
  // The tooltip on the name gives the platform name only where the two differ. A new name is
  // trimmed before it is sent, so "  Swing " becomes "Swing"; a blank one is read as an empty
  // string, not as undefined as PresetLine does.
  return (
    <FoldedLine
      name={displayName}
      facts={`${rateFacts} · ${tradeCount(trades)} · balance ${formatCurrency(account.balance)}${paidOut}`}
      parts={parts}
      setting="Prop firm account"
      below={
        isDeleting && (
          <Question
            answer="Delete"
            onAnswer={() => runCommand({ type: 'delete', name })}
            onCancel={() => setDeleting(false)}
          >
            Delete {displayName} and its {tradeCount(trades)}? You can restore them together from Settings → Deleted.
          </Question>
        )
      }
    >
      <AccountLogo account={name} displayName={displayName} logo={logo} onLogos={onLogos} />
      {isRenaming ? (
        <SavedField
          ref={startHere}
          aria-label="Account name"
          className={styles.name}
          maxLength={MAX_ACCOUNT_NAME_LENGTH}
          stored={displayName}
          write={String}
          read={(text) => text.trim()}
          onSave={(newName) => runCommand({ type: 'rename', name, displayName: newName })}
          whole
          onEnd={() => setRenaming(false)}
        />
      ) : (
        <b className={styles.name} title={name === displayName ? undefined : `Platform name: ${name}`}>
          {displayName}
        </b>
      )}
      <span className={styles.balance}>
        <span className="muted" aria-hidden>
          Initial $
        </span>
        <SavedField
          aria-label={`Initial balance of ${displayName}`}
          inputMode="decimal"
          stored={account.initialBalance}
          write={String}
          read={readBalance}
          onSave={(amount) => runCommand({ type: 'setInitialBalance', name, amount })}
        />
      </span>
      <TickLine
        title="All this account's trades count as Sim in the Real/Sim filter"
        aria-description={displayName}
        checked={account.isSim}
        onChange={(isSim) => runCommand({ type: 'setSim', name, isSim })}
      >
        Sim
      </TickLine>
      <span className={styles.actions}>
        <IconButton icon={Pencil} title="Rename" label={`Rename ${displayName}`} onClick={() => setRenaming(true)} />
        <IconButton
          icon={Trash2}
          title="Delete account"
          label={`Delete ${displayName}`}
          onClick={() => setDeleting(true)}
        />
      </span>
    </FoldedLine>
  );
}
