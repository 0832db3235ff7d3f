import type { ReactNode } from 'react';
import { LinkButton } from './LinkButton';
import styles from './Question.module.css';

export type QuestionProps = {
  children: ReactNode;
  /** The words on the button that does it. */
  answer: string;
  onAnswer: () => void;
  onCancel: () => void;
  /** Off for a question that removes nothing. */
  danger?: boolean;
};

/** Asks once more, in the place where the action was called. */
export function Question({ children, answer, onAnswer, onCancel, danger = true }: QuestionProps) {
  return (
    <div role="alert" className={styles.question}>
      <span>{children}</span>
      <LinkButton danger={danger} onClick={onAnswer}>
        {answer}
      </LinkButton>
      <LinkButton onClick={onCancel}>Cancel</LinkButton>
    </div>
  );
}
