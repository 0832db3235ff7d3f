import type { ComponentProps } from 'react';
import { flushSync } from 'react-dom';
import { type Steps, steppedNumber } from './steppedNumber';

type SpinBoxProps = Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange' | keyof Steps> &
  Steps & {
    /** The text in the box. */
    value: string;
    /** What the text says; null for an empty one or none. */
    number: number | null;
    onText: (text: string) => void;
  };

/**
 * A box for a number, which the arrow keys change by its step. It holds what was typed, unlike the browser's own, which
 * drops letters and so turns "2o00" into 200.
 */
export function SpinBox({ number, onText, onKeyDown, step, min, max, ...rest }: SpinBoxProps) {
  return (
    <input
      inputMode="decimal"
      {...rest}
      type="text"
      role="spinbutton"
      aria-valuenow={number ?? undefined}
      aria-valuemin={min}
      aria-valuemax={max}
      onChange={({ target }) => onText(target.value)}
      onKeyDown={(event) => {
        onKeyDown?.(event);
        const { key, ctrlKey, altKey, metaKey, shiftKey, currentTarget } = event;
        if ((key !== 'ArrowUp' && key !== 'ArrowDown') || ctrlKey || altKey || metaKey || shiftKey) return;
        event.preventDefault();
        flushSync(() => onText(`${steppedNumber(number ?? 0, key, { step, min, max })}`));
        // Typed figures would join the new number.
        currentTarget.select();
      }}
    />
  );
}
