/*
 * One labelled number that is saved through onSave, where emptying the box and pressing the X both
 * send null and so remove the value.
 */
import { X } from 'lucide-react';
import { useId } from 'react';
import { typedNumber } from '../../../shared/values/typedNumber';
import { formatValue } from '../../journal/formatValue';
import { IconButton } from '../../kit/buttons/IconButton';
import { SavedField } from '../../kit/fields/SavedField';
import styles from './TradeValues.module.css';

type ValueFieldProps = {
  name: string;
  value: number;
  /** Null removes the value. */
  onSave: (value: number | null) => unknown;
};

export function ValueField({ name, value, onSave }: ValueFieldProps) {
  // Ties the label to its input with an id unique to this field, so that it doesn't depend on the
  // value's name, which may hold spaces or other signs.
  const id = useId();
  return (
    <div className={styles.value}>
      <label htmlFor={id}>{name}</label>
      <SavedField<number | null>
        stored={value}
        write={(number) => (number === null ? '' : formatValue(number))}
        read={(text) => (text.trim() === '' ? null : typedNumber(text))}
        onSave={onSave}
        id={id}
        inputMode="decimal"
        aria-label={`${name} value`}
      />
      <IconButton small icon={X} label={`Remove ${name}`} onClick={() => onSave(null)} />
    </div>
  );
}
