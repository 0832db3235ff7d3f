/*
 * Shows one number of a rule list in a box and hands on what was typed. A line of a list has no
 * empty state, so the null that `readAmount` may give is turned into undefined and `onCommit`
 * deals in numbers alone.
 */
import { readAmount, writeAmount } from '../../journal/figures/readAmount';
import { MoneyBox } from '../../kit/fields/MoneyBox';
import { SavedField } from '../../kit/fields/SavedField';

type NumberBoxProps = { label: string; value: number; onCommit: (value: number) => void; money?: boolean };

/** An amount in a list of rules, saved when its box is left. */
export function NumberBox({ label, value, onCommit, money = false }: NumberBoxProps) {
  return (
    <MoneyBox money={money}>
      <SavedField
        aria-label={label}
        inputMode="decimal"
        stored={value}
        write={writeAmount}
        read={(text) => readAmount(text, money) ?? undefined}
        onSave={onCommit}
      />
    </MoneyBox>
  );
}
