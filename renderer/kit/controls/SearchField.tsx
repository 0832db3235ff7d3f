/*
 * Draws a search box whose text the caller holds: each change goes out through `onChange` as a
 * plain string. The key hint shows only while the text is empty.
 */
import { Search } from 'lucide-react';
import type { ComponentProps } from 'react';
import { classNames } from './classNames';
import styles from './SearchField.module.css';

export type SearchFieldProps = Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange'> & {
  /** Its name for screen readers. */
  label: string;
  value: string;
  onChange: (text: string) => void;
  /** The keys that lead here, shown at the right end. */
  keys?: string;
};

/**
 * `className` goes to the frame around the field, while `rest` goes to the input, ahead of the
 * props set here, so that it can't replace them.
 */
export function SearchField({ label, value, onChange, keys, className, ...rest }: SearchFieldProps) {
  return (
    <span className={classNames(styles.search, className)}>
      <Search aria-hidden />
      <input
        {...rest}
        type="search"
        aria-label={label}
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
      {keys && value === '' && <kbd>{keys}</kbd>}
    </span>
  );
}
