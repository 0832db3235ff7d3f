import { Logo } from '../../kit/Logo';
import { Step } from './Step';
import { StepList } from './StepList';

const AHEAD = ['When your trading day starts', 'Commissions', 'Importing your trades, once and then automatically'];

export function WelcomeStep() {
  return (
    <Step
      name="welcome"
      icon={<Logo />}
      lead="Your trading journal for Sierra Chart. A few quick choices and your trades are in. About a minute."
    >
      <StepList lines={AHEAD} />
    </Step>
  );
}
