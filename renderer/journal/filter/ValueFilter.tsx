import { useState } from 'react';
import type { ValueRange } from '../../../shared/trades/tradeFilter';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Dropdown } from '../../kit/menus/Dropdown';
import { Notice } from '../../kit/messages/Notice';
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
  const [problem, setProblem] = useState<string | null>(null);
  const [first, ...more] = props.ranges;
  let label = 'All values';
  if (first) label = more.length === 0 ? rangeLabel(first) : `${props.ranges.length} values`;
  return (
    <>
      <Dropdown label={label} role="dialog" active={first !== undefined}>
        {() => <RangeRows {...props} onLeave={setProblem} />}
      </Dropdown>
      {problem && (
        // Not in the menu: most leave a field by closing that.
        <Notice ok={false} onClose={() => setProblem(null)}>
          {problem}
        </Notice>
      )}
    </>
  );
}

type RangeRowsProps = ValueFilterProps & Pick<RangeRowProps, 'onLeave'>;

function RangeRows({ names, ranges, onChange, onLeave }: RangeRowsProps) {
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
          onLeave={onLeave}
        />
      ))}
      {ranges.length > 0 && (
        <LinkButton
          onClick={() => {
            onChange([]);
            onLeave(null);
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
  /** Told what is wrong with the row's texts once a field of it is left, or done with by Enter. */
  onLeave: (problem: string | null) => void;
};

function RangeRow({ name, range, onChange, onLeave }: RangeRowProps) {
  const [texts, setTexts] = useState({ from: String(range?.min ?? ''), to: String(range?.max ?? '') });
  // Half of a number may be none yet: "1,2" of "1,200".
  const [typing, setTyping] = useState<string | null>(null);
  const leave = () => {
    // Another window is in front.
    if (!document.hasFocus()) return;
    setTyping(null);
    onLeave(boundProblem(texts.from) ?? boundProblem(texts.to));
  };
  const field = (end: 'from' | 'to', placeholder: string) => (
    <input
      type="text"
      inputMode="decimal"
      data-at-once
      placeholder={placeholder}
      aria-label={`${name} ${end}`}
      aria-invalid={(typing !== end && boundProblem(texts[end]) !== null) || undefined}
      value={texts[end]}
      onChange={(event) => {
        const next = { ...texts, [end]: event.target.value };
        setTexts(next);
        setTyping(end);
        onChange(readBounds(next.from, next.to));
      }}
      onBlur={leave}
      onKeyDown={({ key }) => key === 'Enter' && leave()}
    />
  );
  return (
    <div className={styles.row}>
      {range ? <b>{name}</b> : <span>{name}</span>}
      {field('from', 'From')}–{field('to', 'To')}
    </div>
  );
}
