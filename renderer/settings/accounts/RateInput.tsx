/*
 * A text field for one rate. `useSavedText` holds what is typed, reads it with `parseRate` and
 * hands the result to `onCommit`; a refused text marks the field invalid and puts the reason in
 * its title.
 */
import { parseRate } from '../../../shared/accounts/rateTexts';
import { numberRefusal } from '../../../shared/values/numberRefusal';
import { typedNumber } from '../../../shared/values/typedNumber';
import { useSavedText } from '../../kit/fields/useSavedText';
import styles from './RateInput.module.css';

type RateInputProps = {
  value: number | null;
  onCommit: (rate: number | null) => void;
  placeholder?: string;
  label?: string;
};

/** A field for dollars per contract, round turn; empty for no rate. */
export function RateInput(props: RateInputProps) {
  const { value, onCommit, placeholder = 'no rate', label = 'Round-turn rate per contract' } = props;
  const field = useSavedText<number | null>({
    stored: value,
    // Null is written as the empty text but 0 as `0`, since `??` lets zero through: a rate of
    // nothing is not the same as no rate.
    write: (rate) => `${rate ?? ''}`,
    read: parseRate,
    onSave: onCommit,
    keepRefused: true,
  });
  // Worked out at each drawing from the text as it stands, but used only while `field.refused` is
  // set.
  const problem = numberRefusal(field.text, typedNumber(field.text), 'Enter an amount from 0 to 1000, or leave empty.');
  return (
    <span className={styles.rate}>
      <span aria-hidden>$</span>
      <input
        type="text"
        inputMode="decimal"
        aria-label={label}
        aria-invalid={field.refused || undefined}
        title={field.refused ? problem : undefined}
        placeholder={placeholder}
        {...field.props}
      />
    </span>
  );
}
