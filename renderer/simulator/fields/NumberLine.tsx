import { useId } from 'react';
import styles from './Line.module.css';
import { RangeInput, type RangeInputProps } from './RangeInput';

/** A number of the rules with its name before it and its unit after it. */
export function NumberLine({ unit, ...input }: RangeInputProps & { unit?: string }) {
  const id = useId();
  return (
    <div className={styles.line}>
      <label htmlFor={id}>{input.label}</label>
      <RangeInput {...input} id={id} />
      {unit && <span className={styles.unit}>{unit}</span>}
    </div>
  );
}
