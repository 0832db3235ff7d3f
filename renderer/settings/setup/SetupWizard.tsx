import { ChevronLeft } from 'lucide-react';
import { kestrune } from '../../../bridge/client';
import { Button } from '../../kit/buttons/Button';
import { Dialog } from '../../kit/dialogs/Dialog';
import { focusWindow } from '../../kit/focus/focusWindow';
import { useKeyLayer } from '../../kit/focus/keyStack';
import { AutoImportStep } from './AutoImportStep';
import { CommissionStep } from './CommissionStep';
import { DaysStep } from './DaysStep';
import { DoneStep } from './DoneStep';
import { ImportStep } from './ImportStep';
import styles from './SetupWizard.module.css';
import { StepDots } from './StepDots';
import { setupSummary } from './setupChoices';
import { STEP_TITLES } from './setupSteps';
import { useLostJournal } from './useLostJournal';
import { useSetup } from './useSetup';
import { WelcomeStep } from './WelcomeStep';

/** Leads a new trader from the empty journal to the first trades, and closes when finished or skipped. */
export function SetupWizard({ onClose }: { onClose: () => void }) {
  const setup = useSetup();
  const { step, tradesList } = setup;
  const lost = useLostJournal(step);
  const isImported = tradesList.outcome?.status === 'imported';

  const finish = async () => {
    try {
      await kestrune.markSetupDone();
    } finally {
      onClose();
    }
  };

  const content = {
    welcome: () => <WelcomeStep lost={lost} />,
    days: () => <DaysStep day={setup.day} set={setup.setDay} />,
    commissions: () => (
      <CommissionStep rate={setup.rateText} refused={setup.isRateRefused} onChange={setup.setRateText} />
    ),
    import: () => (
      <ImportStep importing={tradesList.importing} outcome={tradesList.outcome} onImport={tradesList.run} />
    ),
    autoImport: () => (
      <AutoImportStep
        settings={setup.autoImport}
        watch={setup.watch}
        onWatchChange={setup.setWatch}
        onChooseFolder={setup.chooseFolder}
      />
    ),
    done: () => <DoneStep summary={setupSummary(setup.chosen)} />,
  };
  const onward = {
    welcome: 'Get started',
    days: 'Continue',
    commissions: 'Continue',
    import: isImported ? 'Continue' : 'Skip for now',
    autoImport: 'Continue',
    done: 'Open Kestrune',
  };

  return (
    <Dialog title={STEP_TITLES[step]} bare className={styles.wizard} onSubmit={step === 'done' ? finish : setup.next}>
      {!lost.isRestoring && <EscapeKey onPress={finish} />}
      {/* A new card for each step, so that the keyboard starts from it again. */}
      <div key={step} ref={takeKeyboard} className={styles.card}>
        {step !== 'welcome' && step !== 'done' && (
          // Each step draws it anew: by its label, quick clicks count as those on one button.
          <button type="button" aria-label="Back" className={styles.back} onClick={setup.back}>
            <ChevronLeft aria-hidden />
            Back
          </button>
        )}
        {content[step]()}
        <footer>
          <StepDots place={setup.place} />
          <Button
            type="submit"
            kind={lost.isAwaited ? 'plain' : 'primary'}
            disabled={setup.saving || lost.isRestoring || (step === 'commissions' && setup.isRateRefused)}
          >
            {onward[step]}
          </Button>
        </footer>
      </div>
      <button type="button" className={styles.skip} disabled={step === 'done' || lost.isRestoring} onClick={finish}>
        Skip setup
      </button>
    </Dialog>
  );
}

/** Not its button: another Enter would pass over a question that nobody has read. */
function takeKeyboard(card: HTMLElement | null): void {
  if (card) focusWindow(card);
}

/** Inside the dialog, so that it comes before the dialog's own answer: a press beside the card must close nothing. */
function EscapeKey({ onPress }: { onPress: () => void }) {
  useKeyLayer({ onEscape: onPress });
  return null;
}
