import { type ReactNode, useId } from 'react';
import { classNames } from '../styles/classNames';
import styles from './FormField.module.css';

/** What the field itself must carry, so that its label, help and refusal belong to it. */
type FieldMarks = { id: string; 'aria-invalid'?: true; 'aria-describedby'?: string };

type FormFieldProps = {
  label: ReactNode;
  help?: ReactNode;
  /** Why the entry is refused; it takes the help's place. */
  error?: string | null;
  /** For a row of choices, such as a `Segmented`, which has its own name and takes no marks. */
  group?: boolean;
  /** How many of the twelve columns of `FormFields` it takes. */
  span?: number;
  /** Hover help of the whole field. */
  title?: string;
  className?: string;
  children: (marks: FieldMarks) => ReactNode;
};

/** Label above, help below. */
export function FormField({ label, help, error, group = false, span, title, className, children }: FormFieldProps) {
  const id = useId();
  const below = error || help;
  const marks: FieldMarks = { id };
  if (error) marks['aria-invalid'] = true;
  if (below) marks['aria-describedby'] = `${id}-below`;
  return (
    <div
      className={classNames(styles.field, className)}
      title={title}
      style={span ? { gridColumn: `span ${span}` } : undefined}
    >
      {group ? <span aria-hidden>{label}</span> : <label htmlFor={id}>{label}</label>}
      {children(marks)}
      {below && (
        <small id={`${id}-below`} className={classNames(error && 'error')} role={error ? 'alert' : undefined}>
          {below}
        </small>
      )}
    </div>
  );
}
