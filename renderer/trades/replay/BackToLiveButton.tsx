/*
 * Asks `backToLive` to end the replay for the given symbols and account, and keeps its answer as
 * state. A failed answer opens a dialog that explains it; a good one shows nothing further. The
 * same action is drawn as a quiet button or as a link, depending on `inHead`.
 */
import { Radio } from 'lucide-react';
import { useState } from 'react';
import type { ReplayResult } from '../../../shared/settings/study';
import { Button } from '../../kit/buttons/Button';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Dialog } from '../../kit/dialogs/Dialog';
import { FormFields } from '../../kit/fields/FormFields';
import { ResultLine } from './ResultLine';
import { backToLive } from './scReplay';

type BackToLiveButtonProps = {
  symbols: readonly string[];
  account?: string | undefined;
  /** As the actions in the head of a pop-up look, in place of a link. */
  inHead?: boolean;
};

/** Ends Sierra Chart's replay. */
export function BackToLiveButton({ symbols, account, inHead = false }: BackToLiveButtonProps) {
  const [busy, setBusy] = useState(false);
  // Null before the first answer and again once the dialog is closed, so clearing it is what
  // closes the dialog.
  const [result, setResult] = useState<ReplayResult | null>(null);
  const close = () => setResult(null);
  // Shared by both kinds of button, so that label, busy state and click can't drift apart.
  const action = {
    icon: Radio,
    title: "Stop Sierra Chart's replay: the chart goes back to live data",
    busy,
    async onClick() {
      setBusy(true);
      setResult(await backToLive(symbols, account));
      setBusy(false);
    },
    children: busy ? 'Going live…' : 'Back to Live',
  };

  return (
    <>
      {inHead ? <Button kind="quiet" {...action} /> : <LinkButton {...action} />}
      {result && !result.ok && (
        <Dialog
          title="Back to Live"
          icon={Radio}
          onClose={close}
          onSubmit={close}
          answers={
            <Button kind="primary" type="submit">
              OK
            </Button>
          }
        >
          <FormFields>
            <ResultLine answer={result} />
          </FormFields>
        </Dialog>
      )}
    </>
  );
}
