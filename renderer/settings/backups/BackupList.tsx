/*
 * Lists the backups, each with a button that first asks and only then restores. The press on a row
 * stores that backup's name in `asked`, which draws the question inside the same row; its answer
 * passes the name to `onRestore`. The outcome of the last restore stands above the list, also when
 * the folder isn't found.
 */
import { RotateCcw } from 'lucide-react';
import { useState } from 'react';
import type { BackupState } from '../../../shared/settings/backup';
import { formatFileSize, formatTimestamp, tradeCount } from '../../../shared/values/format';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Question } from '../../kit/dialogs/Question';
import { CardLine } from '../rows/CardLine';
import styles from './BackupList.module.css';
import { KIND_LABEL, restoredText } from './backupTexts';

/**
 * `busy` disables the answer as well as the buttons of the rows, because a question may already be
 * open when other work begins. Cancel still works then.
 */
type BackupListProps = { state: BackupState; busy: boolean; onRestore: (name: string) => void };

export function BackupList({ state: { backups, found, lastRestore }, busy, onRestore }: BackupListProps) {
  // The name of one backup or null, so no more than one question is open: asking about another row
  // moves it there. If that backup drops out of the list, its question goes with the row.
  const [asked, setAsked] = useState<string | null>(null);
  return (
    <section aria-labelledby="restore-backup" className={styles.restore}>
      <h3 id="restore-backup">Restore</h3>
      {lastRestore && <CardLine>{restoredText(lastRestore)}</CardLine>}
      {found && backups.length === 0 && (
        <CardLine>
          <span className="muted">No backups in this folder.</span>
        </CardLine>
      )}
      <ul>
        {backups.map((backup) => (
          <li key={backup.name}>
            <b>{formatTimestamp(backup.createdAt)}</b>
            <span>{KIND_LABEL[backup.kind]}</span>
            <span>
              {tradeCount(backup.trades)} · {formatFileSize(backup.sizeBytes)}
            </span>
            <LinkButton
              icon={RotateCcw}
              aria-description={formatTimestamp(backup.createdAt)}
              disabled={busy}
              onClick={() => setAsked(backup.name)}
            >
              Restore
            </LinkButton>
            {asked === backup.name && (
              <Question
                answer="Restore"
                disabled={busy}
                onAnswer={() => {
                  // Closes the question before the restore starts, so it doesn't stand open while
                  // the work runs.
                  setAsked(null);
                  onRestore(backup.name);
                }}
                onCancel={() => setAsked(null)}
              >
                Replace your journal with the backup from {formatTimestamp(backup.createdAt)}? Your current journal is
                backed up first. Kestrune then reloads.
              </Question>
            )}
          </li>
        ))}
      </ul>
    </section>
  );
}
