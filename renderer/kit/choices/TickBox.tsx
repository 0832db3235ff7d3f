import type { ComponentProps } from 'react';

export type TickBoxProps = Omit<ComponentProps<'input'>, 'type' | 'checked' | 'onChange' | 'ref'> & {
  checked: boolean;
  /** Only some of what the box stands for is ticked: shown as a dash. */
  some?: boolean;
  onChange: (checked: boolean) => void;
};

export function TickBox({ checked, some = false, onChange, ...rest }: TickBoxProps) {
  return (
    <input
      {...rest}
      type="checkbox"
      checked={checked}
      onChange={(event) => onChange(event.target.checked)}
      ref={(box) => {
        if (box) box.indeterminate = some && !checked;
      }}
    />
  );
}
