import { useState } from 'react';
import type { ValueRange } from '../../../shared/trades/tradeFilter';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Dropdown } from '../../kit/menus/Dropdown';
import styles from './ValueFilter.module.css';
import { boundProblem, type RangeBounds, rangeLabel, rangeNames, rangeOf, readBounds, withRange } from './valueRanges';

type ValueFilterProps = {
  /** The value names of the trades. */
  names: readonly string[];
  ranges: readonly ValueRange[];
  onChange: (ranges: ValueRange[]) => void;
};

/** Keeps the trades whose own numbers, such as an RSI reading, lie in a range. */
export function ValueFilter(props: ValueFilterProps) {
  const [first, ...more] = props.ranges;
  let label = 'All values';
  if (first) label = more.length === 0 ? rangeLabel(first) : `${props.ranges.length} values`;
  return (
    <Dropdown label={label} role="dialog" active={first !== undefined}>
      {() => <RangeRows {...props} />}
    </Dropdown>
  );
}

function RangeRows({ names, ranges, onChange }: ValueFilterProps) {
  // A row stays while the menu is open: emptying its last field must not take it away from under the trader.
  const [atOpening] = useState(ranges);
  const [cleared, setCleared] = useState(0);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a box and a legend of its own
    <div role="group" aria-label="Values" className={styles.values}>
      {rangeNames(names, atOpening).map((name) => (
        <RangeRow
          key={`${cleared} ${name}`}
          name={name}
          range={rangeOf(name, ranges)}
          onChange={(bounds) => onChange(withRange(ranges, name, bounds))}
        />
      ))}
      {ranges.length > 0 && (
        <LinkButton
          onClick={() => {
            onChange([]);
            setCleared(cleared + 1);
          }}
        >
          Clear values
        </LinkButton>
      )}
    </div>
  );
}

type RangeRowProps = {
  name: string;
  range: ValueRange | undefined;
  onChange: (bounds: RangeBounds | null) => void;
};

function RangeRow({ name, range, onChange }: RangeRowProps) {
  const [texts, setTexts] = useState({ from: String(range?.min ?? ''), to: String(range?.max ?? '') });
  const field = (end: 'from' | 'to', placeholder: string) => (
    <input
      type="text"
      inputMode="decimal"
      placeholder={placeholder}
      aria-label={`${name} ${end}`}
      aria-invalid={boundProblem(texts[end]) !== null || undefined}
      value={texts[end]}
      onChange={(event) => {
        const next = { ...texts, [end]: event.target.value };
        setTexts(next);
        onChange(readBounds(next.from, next.to));
      }}
    />
  );
  const problem = boundProblem(texts.from) ?? boundProblem(texts.to);
  return (
    <>
      <div className={styles.row}>
        {range ? <b>{name}</b> : <span>{name}</span>}
        {field('from', 'From')}–{field('to', 'To')}
      </div>
      {problem && (
        <p role="alert" className={`small error ${styles.problem}`}>
          {problem}
        </p>
      )}
    </>
  );
}
