/*
 * Shows what useLostJournal found: where a damaged journal was kept, a backup to restore, or a
 * hint for a journal from another PC. The whole state is spread in as props, and `restore` gets
 * the backup's name.
 */
import { RotateCcw } from 'lucide-react';
import { formatTimestamp, tradeCount } from '../../../shared/values/format';
import { Button } from '../../kit/buttons/Button';
import { RESTARTING } from '../backups/backupWork';
import styles from './LostJournalOffer.module.css';
import type { LostJournalState } from './useLostJournal';

/** Leads a trader whose journal was lost to its backup, before he begins anew. */
export function LostJournalOffer({ lost, problem, work, restore }: LostJournalState) {
  // Null on the other steps and until the search has answered, so nothing flashes up meanwhile.
  if (lost === null) return null;
  // Without a backup, the hint waits for `found`: while that is false, the search may still turn
  // one up.
  const { backup, found, keptAs } = lost;
  return (
    <section aria-label="Go on with another journal" className={styles.offer}>
      {keptAs && <p>Your journal was damaged and is kept as {keptAs}.</p>}
      {problem && (
        <p role="alert" className="error">
          {problem}
        </p>
      )}
      {backup && (
        <>
          <p>This journal has no trades, but there is a backup with {tradeCount(backup.trades)}.</p>
          <Button kind="primary" icon={RotateCcw} busy={work !== null} onClick={() => restore(backup.name)}>
            Restore the backup of {formatTimestamp(backup.createdAt)}
          </Button>
        </>
      )}
      {found && !backup && (
        <p className="muted">To go on with a journal from another PC, restore its backup under Settings → Backup.</p>
      )}
      {work === 'restarting' && <p role="status">{RESTARTING}</p>}
    </section>
  );
}
