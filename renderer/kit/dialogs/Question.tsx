import { type ReactNode, useEffect, useId, useRef } from 'react';
import { LinkButton } from '../buttons/LinkButton';
import { focusPlace } from '../focus/focusPlace';
import { useKeyLayer } from '../focus/keyStack';
import { useKeyboardReturn } from '../focus/useKeyboardReturn';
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

/**
 * Asks once more, in the place where the action was called. It has the keyboard itself, so that no key held down or
 * pressed again can answer it.
 */
export function Question(props: QuestionProps) {
  const { children, answer, onAnswer, onCancel, cancel = 'Cancel', danger = true, disabled, instead } = props;
  const question = useRef<HTMLDivElement>(null);
  const textId = useId();
  const asker = useKeyboardReturn();
  useKeyLayer({ onEscape: onCancel });
  useEffect(() => {
    // It may stand above the entry of a long list that it asks about.
    question.current?.scrollIntoView({ block: 'nearest' });
    if (question.current) focusPlace(question.current);
  }, []);

  const answerWith = (act: () => void) => () => {
    // What was asked about may go, and another key on what asked would only ask again.
    asker.giveToPlace();
    act();
  };
  return (
    <div ref={question} role="alertdialog" aria-labelledby={textId} className={styles.question}>
      <span id={textId}>{children}</span>
      <span className={styles.answers}>
        {instead && <LinkButton onClick={answerWith(instead.onAnswer)}>{instead.answer}</LinkButton>}
        <LinkButton danger={danger} disabled={disabled} onClick={answerWith(onAnswer)}>
          {answer}
        </LinkButton>
        <LinkButton onClick={onCancel}>{cancel}</LinkButton>
      </span>
    </div>
  );
}
