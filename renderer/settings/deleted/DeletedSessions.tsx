/*
 * Shows the deleted daily sessions, to be restored or removed for good. The loaded list and the
 * two actions go into useBin, whose result drives the shared card. Session ids travel in batches
 * sized by the limit for trade ids, MAX_TRADE_IDS.
 */
import { kestrune } from '../../../bridge/client';
import type { DeletedSession } from '../../../shared/trades/sessions';
import { MAX_TRADE_IDS } from '../../../shared/trades/trade';
import { plural } from '../../../shared/values/format';
import { blockedDaysText } from '../../journal/blockedDaysText';
import { longDate } from '../../journal/dateLabels';
import { inBatches } from '../../kit/background/inBatches';
import type { Loaded } from '../../kit/background/useLoaded';
import { BinCard } from './BinCard';
import { BinHelp } from './BinHelp';
import { DeletedAt } from './DeletedAt';
import { idOf } from './idOf';
import { contents } from './sessionTexts';
import { useBin } from './useBin';

export function DeletedSessions({ list }: { list: Loaded<DeletedSession[]> }) {
  const bin = useBin(list, {
    async restore(sessions) {
      const answers = await inBatches(sessions.map(idOf), MAX_TRADE_IDS, kestrune.restoreSessions);
      // Each batch answers with its own blocked days. They are joined into one list before the
      // text is made, so two batches with one and two blocked days yield a single message about
      // three.
      return blockedDaysText(answers.flatMap(({ blockedDays }) => blockedDays));
    },
    purge: (sessions) => inBatches(sessions.map(idOf), MAX_TRADE_IDS, kestrune.purgeSessions),
  });
  // Notes of nothing but spaces give no title, so hovering over the contents shows no blank
  // tooltip.
  return (
    <BinCard
      title="Sessions"
      bin={bin}
      question={purgeQuestion}
      empty="No deleted sessions."
      keyOf={idOf}
      nameOf={({ day }) => longDate(day)}
      row={(session) => (
        <>
          <b>{longDate(session.day)}</b>
          <span title={session.notes.trim() === '' ? undefined : session.notes}>{contents(session)}</span>
          <DeletedAt at={session.deletedAt} />
        </>
      )}
    >
      <BinHelp more="Their trades were not deleted.">
        Deleted daily sessions: notes, bias, checklist and screenshots.
      </BinHelp>
    </BinCard>
  );
}

/**
 * One session is named by its day; several are only counted. The check for a first entry also
 * satisfies the type, as the array might be empty.
 */
function purgeQuestion(sessions: readonly DeletedSession[]): string {
  const [first, ...others] = sessions;
  const what =
    first && others.length === 0 ? `the session of ${longDate(first.day)}` : plural(sessions.length, 'session');
  return `Remove ${what} for good, with their screenshots? This can't be undone.`;
}
