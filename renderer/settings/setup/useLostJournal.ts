import { kestrune } from '../../../bridge/client';
import { useLoaded } from '../../kit/background/useLoaded';
import { shownProblem } from '../backups/backupTexts';
import { backupWork, restoreBackup } from '../backups/backupWork';
import { useLongWork } from '../rows/longWork';
import { useLookAgain } from '../rows/useLookAgain';
import type { SetupStep } from './setupSteps';

export type LostJournalState = ReturnType<typeof useLostJournal>;

/** What the first step offers to a trader whose journal was lost; the others don't speak of it. */
export function useLostJournal(step: SetupStep) {
  const isAsked = step === 'welcome';
  // Asked anew when the trader comes back to it: there may be trades by then.
  const { value, reload } = useLoaded(kestrune.findLostJournal, [isAsked]);
  const { work, message } = useLongWork(backupWork);
  const lost = isAsked ? value : null;
  useLookAgain(lost?.found === false, reload);
  return {
    lost,
    /** There is a backup to go on with, or its drive is away: to begin anew isn't the first choice then. */
    isAwaited: lost !== null && (lost.backup !== null || !lost.found),
    problem: lost && shownProblem({ ...lost, backups: [] }, message),
    work,
    isRestoring: work === 'restore' || work === 'restarting',
    async restore(name: string) {
      await restoreBackup(name);
      // One that proved damaged is passed over.
      reload();
    },
  };
}
