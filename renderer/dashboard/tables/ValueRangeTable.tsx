/*
 * Shows results by ranges of one measured value, with pickers for the value and for the number of
 * ranges. The names found in the counted trades settle which value is used, valueRangeRows makes
 * the rows for it, and those rows feed both the table and the groups handed to show when a row is
 * opened. Only the choice is persisted; the rows are worked out again when the trades, the choice
 * or the result unit change.
 */
import { memo, useMemo } from 'react';
import { valueRangeRows } from '../../../shared/stats/valueRangeRows';
import { group } from '../../../shared/trades/tradeGroup';
import { valueNamesOf } from '../../../shared/trades/tradeValues';
import { isRecord } from '../../../shared/values/checks';
import { formatValue } from '../../journal/formatValue';
import { NO_RISK } from '../../journal/noRisk';
import { useResultUnit } from '../../journal/resultUnit';
import { ChartBox } from '../../kit/charts/ChartBox';
import { Segmented } from '../../kit/choices/Segmented';
import { Select } from '../../kit/choices/Select';
import { usePersistentState } from '../../kit/preferences/preferences';
import type { ChartPaneProps } from '../charts/chartPanes';
import { ResultsTable } from './ResultsTable';

/** The chosen value, empty until one is chosen, and about how many ranges it is cut into. */
type ValueRangeSettings = { name: string; ranges: number };

const DEFAULT: ValueRangeSettings = { name: '', ranges: 6 };
/**
 * Text, because the options need text values; the stored number is turned into a string wherever
 * it is compared with them.
 */
const RANGE_COUNTS = ['4', '6', '10'].map((count) => ({ value: count, label: count }));

/**
 * Refuses a stored range count other than 4, 6 or 10, so the picker has an option for whatever
 * passes. The name need only be a string, since each render settles whether the trades still have
 * it.
 */
function isRangeSettings(value: unknown): value is ValueRangeSettings {
  return (
    isRecord(value) &&
    typeof value.name === 'string' &&
    typeof value.ranges === 'number' &&
    RANGE_COUNTS.some((count) => count.value === String(value.ranges))
  );
}

const HINT =
  "Your results by ranges of a value measured for each trade (RSI, ATR, …), from your strategy's order notes or typed into a trade. Click a row to see its trades.";

const NO_VALUES =
  "No values yet. Have your strategy write them into the order note (e.g. “RSI: 63.4; ATR: 121.25”), or add them in a trade's Values. See Help → Tag trades automatically.";

export const ValueRangeTable = memo(function ValueRangeTable({ title, trades, counted, show }: ChartPaneProps) {
  const { value } = useResultUnit();
  const [settings, setSettings] = usePersistentState('ui.dashboardValueRanges', DEFAULT, isRangeSettings);
  const names = useMemo(() => valueNamesOf(counted), [counted]);
  // Case is ignored, so a stored “rsi” still finds “RSI”. A name that the counted trades lack
  // gives way to the first one they have, but the setting isn't overwritten, so the stored choice
  // applies again once such trades are back.
  const chosen = settings.name.toLowerCase();
  const name = names.find((other) => other.toLowerCase() === chosen) ?? names[0];
  // Stands before the early return because hooks must run in the same order on every render; that
  // is why it has to cope with a missing name.
  const rows = useMemo(
    () => (name === undefined ? [] : valueRangeRows(counted, name, settings.ranges, value)),
    [counted, name, settings.ranges, value],
  );

  // The counted trades have no values here. Looking through all trades tells two cases apart:
  // values exist, but only on trades that aren't counted, or there are none at all.
  if (name === undefined) {
    return (
      <ChartBox title={title} hint={HINT}>
        <p className="muted">{valueNamesOf(trades).length > 0 ? NO_RISK : NO_VALUES}</p>
      </ChartBox>
    );
  }

  // The formatted bounds serve as both key and label. Joining them copes with a row of a single
  // bound, which shows one number without a dash.
  const named = rows.map((row) => {
    const range = row.bounds.map(formatValue).join(' – ');
    return { ...row, key: range, name: range };
  });
  // The groups follow the order of rows, as named does, so one place points at the same range in
  // both. All groups are handed over, not just the clicked one.
  const open = (place: number) =>
    show(
      title,
      'range',
      rows.map(({ bounds, trades }) => group(`${name} ${bounds.map(formatValue).join('–')}`, trades)),
      place,
    );
  return (
    <ChartBox
      title={title}
      hint={HINT}
      toolbar={
        <>
          <Select
            label="Value"
            options={names.map((other) => ({ value: other, label: other }))}
            value={name}
            onChange={(next) => setSettings({ ...settings, name: next })}
          />
          <span className="muted">Ranges</span>
          <Segmented
            label="Number of ranges"
            options={RANGE_COUNTS}
            value={String(settings.ranges)}
            onChange={(next) => setSettings({ ...settings, ranges: Number(next) })}
          />
        </>
      }
    >
      <ResultsTable head={name} rows={named} onOpen={open} />
    </ChartBox>
  );
});
