/*
 * Draws a row of buttons as a radio group in which one of a few values is chosen. It keeps no
 * state: a click reports the option's value through `onChange`, and the mark moves once the caller
 * passes that value back.
 */
import { classNames } from './classNames';
import styles from './Segmented.module.css';

/**
 * `value` is both the React key and what is compared with the choice, so it must be unique among
 * the options.
 */
export type SegmentedOption<Value extends string> = { value: Value; label: string; title?: string };

export type SegmentedProps<Value extends string> = {
  label: string;
  options: readonly SegmentedOption<Value>[];
  value: Value;
  onChange: (value: Value) => void;
  className?: string;
  /** Lower, for the heads of cards. */
  tight?: boolean;
};

export function Segmented<Value extends string>(props: SegmentedProps<Value>) {
  const { label, options, value, onChange, className = '', tight = false } = props;
  return (
    <div
      role="radiogroup"
      aria-label={label}
      className={classNames(styles.segmented, tight && styles.tight, className)}
    >
      {options.map((option) => (
        // biome-ignore lint/a11y/useSemanticElements: choosing the chosen option again must be reported too
        <button
          key={option.value}
          type="button"
          role="radio"
          aria-checked={option.value === value}
          title={option.title}
          onClick={() => onChange(option.value)}
        >
          {option.label}
        </button>
      ))}
    </div>
  );
}
