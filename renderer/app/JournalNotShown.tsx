import { TriangleAlert } from 'lucide-react';
import { ownScript } from '../kit/background/ownScript';
import { EmptyState } from '../kit/messages/EmptyState';
import styles from './JournalNotShown.module.css';
import { PreferencesProvider } from './PreferencesProvider';

const BackupCard = ownScript(async () => (await import('../settings/backups/BackupCard')).BackupCard);

/** Stands in place of the whole window when the journal holds what can't be drawn, since a backup may help. */
export function JournalNotShown() {
  return (
    <PreferencesProvider>
      <main className={styles.page}>
        <EmptyState icon={TriangleAlert} title="Your journal can’t be shown" failed>
          Something in it can’t be read. Restart the app. If that doesn’t help, restore a backup.
        </EmptyState>
        <BackupCard />
      </main>
    </PreferencesProvider>
  );
}
