/*
 * Gives the setup's steps their common frame: icon, title and lead above the step's own content.
 */
import type { ReactNode } from 'react';
import styles from './Step.module.css';
import { type SetupStep, STEP_TITLES } from './setupSteps';

type StepProps = { name: SetupStep; icon: ReactNode; lead: string; children: ReactNode };

/** One question of the setup. */
export function Step({ name, icon, lead, children }: StepProps) {
  // A fragment, so header and body become direct children of the wizard's card.
  return (
    <>
      <header className={styles.intro}>
        {icon}
        <h2>{STEP_TITLES[name]}</h2>
        <p>{lead}</p>
      </header>
      <div className={styles.body}>{children}</div>
    </>
  );
}
