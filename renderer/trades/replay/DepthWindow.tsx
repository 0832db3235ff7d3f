import { TriangleAlert } from 'lucide-react';
import { Button } from '../../kit/buttons/Button';
import { Dialog } from '../../kit/dialogs/Dialog';
import { FormFields } from '../../kit/fields/FormFields';
import { useKeyLayer } from '../../kit/focus/keyStack';
import { ResultLine } from './ResultLine';
import type { ReplayFailure } from './scReplay';

type DepthWindowProps = {
  answer: ReplayFailure;
  onCancel: () => void;
  onStart: () => void;
  onCloseBoth: () => void;
};

/** Asks whether a backtest may start where Sierra Chart recorded no order book. */
export function DepthWindow({ answer, onCancel, onStart, onCloseBoth }: DepthWindowProps) {
  return (
    <Dialog
      title="Insufficient market depth"
      icon={TriangleAlert}
      onClose={onCancel}
      onSubmit={onStart}
      answers={
        <>
          <Button onClick={onCancel}>Cancel</Button>
          <Button kind="primary" type="submit">
            Start anyway
          </Button>
        </>
      }
    >
      <LeaveBoth onEscape={onCloseBoth} />
      <FormFields>
        <ResultLine answer={answer} />
        <p className="muted">
          Start anyway replays the prices and trades from that time; the order book stays empty until Sierra Chart’s
          recording starts again.
        </p>
      </FormFields>
    </Dialog>
  );
}

/** Inside the window, and so asked before it: Escape gives up the backtest, not only this question. */
function LeaveBoth({ onEscape }: { onEscape: () => void }) {
  useKeyLayer({ onEscape });
  return null;
}
