/*
 * Lays out the controls for accounts, symbols, side, type, tags and value ranges. What there is to
 * choose comes from the trades, except for the tag groups, which the journal supplies, and the
 * fixed lists of sides and types. Each control reports just the field it changed, and the caller
 * has to merge that into the filter it holds.
 */
import { useMemo } from 'react';
import type { EdgeFilter } from '../../../shared/edge/edges';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { Option } from '../../kit/display/displayPrefs';
import { useJournal } from '../journal';
import { filterOptions, marketText, uniqueSorted } from './filterOptions';
import { MultiSelect } from './MultiSelect';
import { SingleSelect } from './SingleSelect';
import { TagFilters } from './TagFilters';
import { ValueFilter } from './ValueFilter';

/**
 * The option that holds nothing back must stay first: SingleSelect marks its menu as active for
 * any value but the first.
 */
const SIDES: readonly Option<EdgeFilter['side']>[] = [
  { value: 'all', label: 'Long & short' },
  { value: 'long', label: 'Long only' },
  { value: 'short', label: 'Short only' },
];
const TYPES: readonly Option<EdgeFilter['type']>[] = [
  { value: 'all', label: 'Real & sim' },
  { value: 'real', label: 'Real only' },
  { value: 'sim', label: 'Sim only' },
];
/**
 * One shared array, so that a filter without ranges passes the same one on each render and not a
 * new empty one.
 */
const NO_RANGES: NonNullable<EdgeFilter['values']> = [];

type FilterControlsProps = {
  /**
   * A page's filter fits here too: its date passes through unseen, and stays as it is because only
   * changes are reported.
   */
  filter: EdgeFilter;
  /** Takes the changed parts only. */
  onChange: (changes: Partial<EdgeFilter>) => void;
  /** Every trade: they say what there is to choose. */
  trades: readonly StoredTrade[];
};

/** Every part of a filter but its date. */
export function FilterControls({ filter, onChange, trades }: FilterControlsProps) {
  const { tagGroups } = useJournal();
  // Goes through the trades again only when it gets another array, so a caller that builds a new
  // one on each render would lose the benefit.
  const { accounts, displayNames, markets, valueNames } = useMemo(() => filterOptions(trades), [trades]);
  // A chosen symbol that is no longer traded stays in the list, where it can be unticked.
  const symbols = useMemo(() => uniqueSorted([...markets.keys(), ...filter.symbols]), [markets, filter.symbols]);
  // Ranges are enough to show their control even when no trade has a named value: otherwise a
  // range set earlier would go on filtering with no way to remove it.
  const ranges = filter.values ?? NO_RANGES;
  return (
    <>
      <MultiSelect
        allLabel="All accounts"
        unit="accounts"
        options={accounts}
        textOf={(account) => displayNames.get(account) || account}
        selected={filter.accounts}
        onChange={(chosen) => onChange({ accounts: chosen })}
      />
      <MultiSelect
        allLabel="All symbols"
        unit="symbols"
        options={symbols}
        textOf={(market) => marketText(market, markets)}
        selected={filter.symbols}
        onChange={(chosen) => onChange({ symbols: chosen })}
      />
      <SingleSelect options={SIDES} value={filter.side} onChange={(side) => onChange({ side })} />
      <SingleSelect options={TYPES} value={filter.type} onChange={(type) => onChange({ type })} />
      <TagFilters groups={tagGroups ?? []} filter={filter.tags} onChange={(tags) => onChange({ tags })} />
      {(valueNames.length > 0 || ranges.length > 0) && (
        <ValueFilter names={valueNames} ranges={ranges} onChange={(values) => onChange({ values })} />
      )}
    </>
  );
}
