import { useEffect, useRef, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { StudyState } from '../../../shared/settings/study';

const REFRESH_MS = 5000;
/** While charts are sending their trades again. */
const RESEND_REFRESH_MS = 1000;

type Polled = { study: StudyState; answeredAt: number };

/** The state of the companion study, asked for again and again while it is shown. */
export function useStudyState() {
  const [polled, setPolled] = useState<Polled | null>(null);
  const actions = useRef(0);
  const isResending = polled?.study.resend?.done === false;

  useEffect(() => {
    let isShown = true;
    let timer = 0;
    const poll = async () => {
      const before = actions.current;
      // One that fails leaves what is shown; the next may fare better.
      const study = await kestrune.getStudyState().catch(() => null);
      if (!isShown) return;
      if (study && before === actions.current) setPolled({ study, answeredAt: Date.now() });
      timer = window.setTimeout(poll, isResending ? RESEND_REFRESH_MS : REFRESH_MS);
    };
    void poll();
    return () => {
      isShown = false;
      window.clearTimeout(timer);
    };
  }, [isResending]);

  /** Shows what an action answers, and passes over what was asked before it. */
  const take = async (answer: Promise<StudyState>) => {
    actions.current += 1;
    const study = await answer;
    actions.current += 1;
    setPolled((now) => now && { ...now, study });
  };
  return { polled, isResending, take };
}
