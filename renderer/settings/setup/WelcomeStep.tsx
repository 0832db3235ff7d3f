/*
 * Opens the setup with a list of what lies ahead, followed by the offer to restore a lost journal,
 * which draws nothing when there is none.
 */
import { Logo } from '../../kit/Logo';
import { LostJournalOffer } from './LostJournalOffer';
import { Step } from './Step';
import { StepList } from './StepList';
import type { LostJournalState } from './useLostJournal';

/**
 * Passed without labels, so StepList numbers these 1 to 3.
 */
const AHEAD = ['When your trading day starts', 'Commissions', 'Importing your trades, once and then automatically'];

export function WelcomeStep({ lost }: { lost: LostJournalState }) {
  return (
    <Step
      name="welcome"
      icon={<Logo />}
      lead="Your trading journal for Sierra Chart. A few quick choices and your trades are in. About a minute."
    >
      <StepList lines={AHEAD} />
      <LostJournalOffer {...lost} />
    </Step>
  );
}
