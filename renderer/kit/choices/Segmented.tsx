import type { KeyboardEvent } from 'react';
import { classNames } from '../styles/classNames';
import styles from './Segmented.module.css';
import { tabAfterKey } from './Tabs';

export type SegmentedOption<Value extends string> = {
  value: Value;
  label: string;
  /** Its hover text; says of a disabled option why it can't be chosen. */
  title?: string;
  disabled?: boolean;
};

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
  const enabled = options.filter((option) => !option.disabled);
  // One stop for the Tab key; the arrow keys lead on from it.
  const stop = Math.max(
    0,
    enabled.findIndex((option) => option.value === value),
  );

  const move = (event: KeyboardEvent<HTMLElement>) => {
    const next = tabAfterKey(event.key, stop, enabled.length);
    const option = enabled[next ?? -1];
    if (next === undefined || !option) return;
    event.preventDefault();
    event.currentTarget.querySelectorAll<HTMLElement>('button:enabled')[next]?.focus();
    onChange(option.value);
  };

  return (
    <div
      role="radiogroup"
      aria-label={label}
      className={classNames(styles.segmented, tight && styles.tight, className)}
      onKeyDown={move}
    >
      {options.map((option) => (
        // biome-ignore lint/a11y/useSemanticElements: choosing the chosen option again must be reported too
        <button
          key={option.value}
          type="button"
          role="radio"
          aria-checked={option.value === value}
          tabIndex={option === enabled[stop] ? 0 : -1}
          title={option.title}
          disabled={option.disabled}
          onClick={() => onChange(option.value)}
        >
          {option.label}
        </button>
      ))}
    </div>
  );
}
