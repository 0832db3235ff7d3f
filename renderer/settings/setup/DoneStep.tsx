import { Check } from 'lucide-react';
import { Step } from './Step';
import { StepList } from './StepList';

/** `summary` says of each choice what it is about and what the program will do. */
export function DoneStep({ summary }: { summary: readonly (readonly [string, string])[] }) {
  return (
    <Step name="done" icon={<Check aria-hidden />} lead="Here's what Kestrune will do.">
      <StepList labels={summary.map(([label]) => label)} lines={summary.map(([, text]) => text)} />
      <p className="small muted">Change any of these in Settings. Help → Run setup again brings this back.</p>
    </Step>
  );
}
