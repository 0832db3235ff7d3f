/*
 * Deletes and restores a day's session record and supplies the notice about it. Both actions go
 * through one helper that clears the old notice, runs the action, and then either stores its
 * outcome and reports the change or stores a problem text. The notice is drawn from that outcome
 * alone, and its Restore link starts the second action.
 */
import { type ReactNode, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { blockedDaysText } from '../../journal/blockedDaysText';
import { longDate } from '../../journal/dateLabels';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Notice } from '../../kit/messages/Notice';

/**
 * Without a problem it means that the record was deleted and can be restored.
 */
type Outcome = { day: string; problem?: string };

const NOTICE_MS = 12_000;

/** Moves a day's record to the bin, and offers for a moment to bring it back. `onChange` runs after either. */
export function useSessionDeletion(onChange: (day: string) => void): {
  remove: (day: string) => void;
  notice: ReactNode;
} {
  const [outcome, setOutcome] = useState<Outcome | null>(null);

  const attempt = async (day: string, action: () => Promise<Outcome | null>, problem: string) => {
    // Takes the old notice away at once, and its Restore link with it, so the link can't be
    // clicked again while the action runs.
    setOutcome(null);
    try {
      setOutcome(await action());
      // Reached only when the action didn't throw. A restore that was blocked counts as finished,
      // so it is reported too.
      onChange(day);
    } catch {
      setOutcome({ day, problem });
    }
  };
  const remove = (day: string) =>
    void attempt(
      day,
      async () => {
        await kestrune.deleteSession(day);
        return { day };
      },
      'The session couldn’t be deleted. It is as it was before.',
    );
  const restore = (day: string) =>
    void attempt(
      day,
      async () => {
        // Takes the first entry of that day, so the order of the list decides which record comes
        // back.
        const latest = (await kestrune.listDeletedSessions()).find((session) => session.day === day);
        const { blockedDays } = await kestrune.restoreSessions(latest ? [latest.id] : []);
        const problem = blockedDaysText(blockedDays);
        // Null leaves no notice after a successful restore.
        return problem === null ? null : { day, problem };
      },
      'The session couldn’t be restored. It is still under Settings → Deleted.',
    );

  // Only the deletion notice is given a time to go, 12,000 ms or 12 seconds; a problem gets none.
  const notice = outcome && (
    <Notice
      ok={outcome.problem === undefined}
      goesAfter={outcome.problem === undefined ? NOTICE_MS : undefined}
      onClose={() => setOutcome(null)}
    >
      {outcome.problem ?? (
        <>
          Deleted the session of {longDate(outcome.day)}.{' '}
          <LinkButton onClick={() => restore(outcome.day)}>Restore</LinkButton>
        </>
      )}
    </Notice>
  );
  return { remove, notice };
}
