import type { ReactNode } from 'react';
import { LinkButton } from '../buttons/LinkButton';
import styles from './Question.module.css';

type QuestionProps = {
  children: ReactNode;
  /** The words on the button that does it. */
  answer: string;
  onAnswer: () => void;
  onCancel: () => void;
  /** The words on the button that leaves all as it is. */
  cancel?: string;
  /** Off for a question that removes nothing. */
  danger?: boolean;
  /** While other work has to end first. */
  disabled?: boolean;
  /** A milder way out, offered before the answer. */
  instead?: { answer: string; onAnswer: () => void } | false;
};

/** Asks once more, in the place where the action was called. */
export function Question(props: QuestionProps) {
  const { children, answer, onAnswer, onCancel, cancel = 'Cancel', danger = true, disabled, instead } = props;
  return (
    <div ref={takeItsPlace} role="alert" className={styles.question}>
      <span>{children}</span>
      <span className={styles.answers}>
        {instead && <LinkButton onClick={instead.onAnswer}>{instead.answer}</LinkButton>}
        <LinkButton danger={danger} disabled={disabled} onClick={onAnswer}>
          {answer}
        </LinkButton>
        <LinkButton onClick={onCancel}>{cancel}</LinkButton>
      </span>
    </div>
  );
}

function takeItsPlace(question: HTMLElement | null): () => void {
  const asker = document.activeElement;
  // It may stand above the entry of a long list that it asks about.
  question?.scrollIntoView({ block: 'nearest' });
  return () => {
    // Or the keyboard would have to start from the top of the page once it is answered.
    if (question?.contains(document.activeElement) && asker instanceof HTMLElement)
      asker.focus({ preventScroll: true });
  };
}
