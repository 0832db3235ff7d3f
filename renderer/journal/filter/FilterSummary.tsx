import { X } from 'lucide-react';
import { formatNumber } from '../../../shared/values/format';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { classNames } from '../../kit/styles/classNames';
import styles from './FilterSummary.module.css';

type FilterSummaryProps = {
  shown: number;
  /** All there are, with their unit: "700 trades". */
  of: string;
  onClear: () => void;
  /** The filter holds nothing back: only the place is kept. */
  isHidden?: boolean;
};

/** Stands at the end of a filter that holds something back. */
export function FilterSummary({ shown, of, onClear, isHidden = false }: FilterSummaryProps) {
  return (
    <p className={classNames(styles.summary, isHidden && styles.hidden)}>
      <span>
        <b>{formatNumber(shown)}</b> of {of}
      </span>
      <LinkButton icon={X} onClick={onClear}>
        Clear
      </LinkButton>
    </p>
  );
}
