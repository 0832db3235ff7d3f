import type { ComponentProps } from 'react';
import { pnlClass } from '../journal/pnlClass';
import { CutText } from '../kit/rows/CutText';
import { classNames } from '../kit/styles/classNames';
import styles from './NamedSum.module.css';

type NamedSumProps = Omit<ComponentProps<'button'>, 'children'> & {
  name: string;
  note: string;
  sum: number;
  format: (sum: number) => string;
};

/** A button of a list: a name and a note at the left, a result at the right. */
export function NamedSum({ name, note, sum, format, className, ...rest }: NamedSumProps) {
  return (
    <button type="button" {...rest} className={classNames(styles.row, className)}>
      <span>
        <b>
          <CutText>{name}</CutText>
        </b>
        <small>
          <CutText>{note}</CutText>
        </small>
      </span>
      <span className={classNames('number', pnlClass(sum))}>{format(sum)}</span>
    </button>
  );
}
