/*
 * Joins a text area to `useAutosavedText`, which holds the text and decides when it is saved. Each
 * change goes to `change`, leaving the box calls `flush`, and the status comes back for the line
 * below.
 */
import type { ComponentProps } from 'react';
import { classNames } from '../styles/classNames';
import { fullText } from './fullText';
import styles from './NotesBox.module.css';
import { TextArea } from './TextArea';
import { type AutosavedTextOptions, STATUS_TEXT, useAutosavedText } from './useAutosavedText';

/**
 * Value, change and blur are taken from the caller's props because the autosaving needs them for
 * itself.
 */
type NotesBoxProps = AutosavedTextOptions &
  Omit<ComponentProps<'textarea'>, 'value' | 'onChange' | 'onBlur'> & {
    /** Its name for screen readers. */
    label: string;
  };

/** A text area that saves itself, with a line below that says how far it is. */
export function NotesBox({ textKey, stored, save, label, maxLength, ...rest }: NotesBoxProps) {
  const { text, status, change, flush } = useAutosavedText({ textKey, stored, save });
  // Null while there is nothing to say about the length; otherwise it is added behind the save
  // status.
  const full = fullText(text, maxLength);
  return (
    <>
      <TextArea
        {...rest}
        maxLength={maxLength}
        aria-label={label}
        value={text}
        onChange={(event) => change(event.target.value)}
        onBlur={flush}
      />
      <p role="status" className={classNames(styles.status, 'small', status === 'failed' ? 'error' : 'muted')}>
        {STATUS_TEXT[status]}
        {full !== null && ` · ${full}`}
      </p>
    </>
  );
}
