/*
 * A search input whose text belongs to the caller. Its right end shows the key hint while the
 * field is empty and a clear button once there is text, never both.
 */
import { Search, X } from 'lucide-react';
import { type ComponentProps, useRef } from 'react';
import { IconButton } from '../buttons/IconButton';
import { classNames } from '../styles/classNames';
import styles from './SearchField.module.css';

/**
 * The type and the ref are left out as well: the field sets the one itself and needs the other to
 * give the focus back.
 */
type SearchFieldProps = Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange' | 'ref'> & {
  /** Its name for screen readers. */
  label: string;
  value: string;
  onChange: (text: string) => void;
  /** The keys that lead here, shown at the right end. */
  keys?: string;
};

export function SearchField({ label, value, onChange, keys, className, ...rest }: SearchFieldProps) {
  const field = useRef<HTMLInputElement>(null);
  return (
    <span className={classNames(styles.search, className)}>
      <Search aria-hidden />
      <input
        {...rest}
        ref={field}
        type="search"
        aria-label={label}
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
      {keys && value === '' && <kbd>{keys}</kbd>}
      {value !== '' && (
        <IconButton
          small
          icon={X}
          label="Clear search"
          onClick={() => {
            // Emptying the text also removes this button, and the focus would be lost with it; so
            // the input takes it, ready for the next search.
            onChange('');
            field.current?.focus();
          }}
        />
      )}
    </span>
  );
}
