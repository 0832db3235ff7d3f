import type { ResultUnit } from '../../../shared/trades/resultUnit';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { TradeFilter } from '../../../shared/trades/tradeFilter';
import { tradeCount } from '../../../shared/values/format';
import { Segmented, type SegmentedOption } from '../../kit/choices/Segmented';
import { setResultUnit, useResultUnit } from '../resultUnit';
import { DateMenu } from './DateMenu';
import styles from './FilterBar.module.css';
import { FilterControls } from './FilterControls';
import { FilterSummary } from './FilterSummary';
import { emptyFilter, isFilterActive } from './pageFilter';

const UNITS: readonly SegmentedOption<ResultUnit>[] = [
  { value: 'dollars', label: '$', title: 'Show results in dollars' },
  { value: 'r', label: 'R', title: 'Show results in R (trades without a risk are left out)' },
];

type FilterBarProps = {
  filter: TradeFilter;
  onChange: (filter: TradeFilter) => void;
  /** Whatever the filter says. */
  allTrades: readonly StoredTrade[];
  /** How many trades pass. */
  matchCount: number;
  today: string;
  /** For a page with steps that set the filter: they stay under the pointer when the summary takes a line of its own. */
  keepsSummary: boolean;
};

/** The filter of every page, and the unit in which they show results. */
export function FilterBar({ filter, onChange, allTrades, matchCount, today, keepsSummary }: FilterBarProps) {
  const { unit } = useResultUnit();
  const isActive = isFilterActive(filter);
  return (
    <div role="toolbar" aria-label="Filters" className={styles.filters}>
      <DateMenu date={filter.date} onChange={(date) => onChange({ ...filter, date })} />
      <FilterControls filter={filter} onChange={(changes) => onChange({ ...filter, ...changes })} trades={allTrades} />
      <Segmented
        label="Show results in"
        options={UNITS}
        value={unit}
        onChange={setResultUnit}
        className={styles.unit}
        tight
      />
      {(isActive || keepsSummary) && (
        <FilterSummary
          isHidden={!isActive}
          shown={matchCount}
          of={tradeCount(allTrades.length)}
          onClear={() => onChange(emptyFilter(today))}
        />
      )}
    </div>
  );
}
