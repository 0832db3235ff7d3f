import { useEffect, useState } from 'react';
import type { CommissionPlan } from '../../../shared/accounts/commissions';

type Preview = {
  plan: CommissionPlan | null;
  /** The inputs have changed since: a new answer is on its way. */
  isOld: boolean;
  open: () => void;
  close: () => void;
};

/**
 * What a change of past trades would do. While it is open it is asked for anew whenever its inputs change, so that
 * nothing else is applied than what is read. Null inputs can't be asked about yet; they must keep their identity
 * for as long as they say the same. It opens by itself once the change `isDue`.
 */
export function usePreview<Inputs extends object>(
  inputs: Inputs | null,
  ask: (inputs: Inputs) => Promise<CommissionPlan>,
  isDue = false,
): Preview {
  const [isOpen, setOpen] = useState(false);
  const [answer, setAnswer] = useState<{ plan: CommissionPlan; inputs: Inputs } | null>(null);
  const close = () => {
    setOpen(false);
    setAnswer(null);
  };

  useEffect(() => {
    if (isDue) setOpen(true);
  }, [isDue]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `ask` is the same question whenever it is drawn anew
  useEffect(() => {
    if (!isOpen || inputs === null) return;
    let latest = true;
    ask(inputs).then(
      (plan) => latest && setAnswer({ plan, inputs }),
      () => latest && close(),
    );
    return () => {
      latest = false;
    };
  }, [isOpen, inputs]);

  return {
    plan: isOpen && answer ? answer.plan : null,
    isOld: answer?.inputs !== inputs,
    open: () => setOpen(true),
    close,
  };
}
