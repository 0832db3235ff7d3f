/*
 * Defines the columns of a trades table: for each one its heading, how a row is ranked by it and
 * what its cell shows. The fixed columns stand in one constant list, and tradeColumns sets the
 * trader's checklists and named values into it. Ranking and drawing are separate functions on the
 * same row, so a cell can show a dash or formatted text while the sort works on the bare value.
 * The ids are what saved orders and hidden lists refer to, so changing one cuts a column off from
 * its saved place.
 */
import { Bookmark } from 'lucide-react';
import type { ReactNode } from 'react';
import { clockTime } from '../../../shared/time/clockTime';
import { initialRisk, toR } from '../../../shared/trades/risk';
import type { TagGroup } from '../../../shared/trades/tags';
import { valueOf as valueNamed } from '../../../shared/trades/tradeValues';
import { formatCurrency, formatDuration, formatNumber, formatPrice, formatR } from '../../../shared/values/format';
import { shownValue } from '../../../shared/values/money';
import { formatValue } from '../../journal/formatValue';
import { CategoryCell } from '../table/CategoryCell';
import { StrategyCell } from '../table/StrategyCell';
import {
  AccountCell,
  BookmarkCell,
  DateCell,
  PostExitCell,
  ResultText,
  ShotsCell,
  SideBadge,
} from '../table/tradeCells';
import type { TradeRow } from '../table/tradeRow';
import { categoryNames } from '../tags/tagText';

export type TradeColumn = {
  id: string;
  label: string;
  /** Shown in the header in place of the label. */
  header?: ReactNode;
  align: 'left' | 'right' | 'center';
  /**
   * Called with the same row as render, but returns a plain value to compare, not what is shown.
   */
  sortValue: (row: TradeRow) => number | string;
  render: (row: TradeRow) => ReactNode;
};

/** Before the id of a checklist's column. */
const CATEGORY_PREFIX = 'checklist:';
/** Before the lower-case name of a value's column. */
export const VALUE_PREFIX = 'value:';

/**
 * Ranks below every real number, so a trade without a result stands under even the largest loss,
 * and 0 stays a value of its own.
 */
const MISSING = Number.NEGATIVE_INFINITY;

/**
 * The order here is the default order. The type demands at least one column, so the first is there
 * without a check.
 */
export const COLUMNS: readonly [TradeColumn, ...TradeColumn[]] = [
  {
    id: 'date',
    label: 'Date / time',
    align: 'left',
    sortValue: ({ trade }) => clockTime(trade.entryTime),
    render: ({ trade }) => <DateCell time={trade.entryTime} />,
  },
  {
    id: 'symbol',
    label: 'Symbol',
    align: 'left',
    sortValue: ({ trade }) => trade.symbol,
    render: ({ trade }) => <strong>{trade.symbol}</strong>,
  },
  {
    id: 'side',
    label: 'Side',
    align: 'left',
    sortValue: ({ trade }) => trade.direction,
    render: ({ trade }) => <SideBadge direction={trade.direction} />,
  },
  {
    id: 'strategy',
    label: 'Strategy',
    align: 'left',
    sortValue: ({ strategy }) => strategy,
    render: ({ trade, strategy }) => <StrategyCell trade={trade} name={strategy} />,
  },
  {
    id: 'account',
    label: 'Account',
    align: 'left',
    sortValue: ({ trade }) => trade.accountName,
    render: ({ trade }) => <AccountCell name={trade.accountName} isSim={trade.isSim} />,
  },
  {
    id: 'qty',
    label: 'Qty',
    align: 'right',
    sortValue: ({ trade }) => trade.quantity,
    render: ({ trade }) => formatNumber(trade.quantity),
  },
  {
    id: 'entry',
    label: 'Entry',
    align: 'right',
    sortValue: ({ trade }) => trade.entryPrice,
    render: ({ trade, decimals }) => formatPrice(trade.entryPrice, decimals),
  },
  {
    id: 'exit',
    label: 'Exit',
    align: 'right',
    sortValue: ({ trade }) => trade.exitPrice,
    render: ({ trade, decimals }) => formatPrice(trade.exitPrice, decimals),
  },
  {
    id: 'ticks',
    label: 'Ticks',
    align: 'right',
    sortValue: ({ ticks }) => ticks ?? MISSING,
    // Null means that there is no figure and gives a dash; 0 ticks is shown as 0.
    render: ({ ticks }) => (ticks === null ? '—' : formatNumber(ticks)),
  },
  {
    id: 'duration',
    label: 'Duration',
    align: 'right',
    sortValue: ({ seconds }) => seconds,
    render: ({ seconds }) => <span className="muted">{formatDuration(seconds)}</span>,
  },
  {
    id: 'net',
    label: 'Net P&L',
    align: 'right',
    // The result follows the row's unit, R or currency, whereas the R column further down shows R
    // in either case.
    sortValue: ({ result }) => result ?? MISSING,
    render: ({ result, unit }) =>
      result === null ? '—' : <ResultText value={result} format={unit === 'r' ? formatR : formatCurrency} />,
  },
  {
    id: 'screenshots',
    label: 'Shots',
    align: 'right',
    sortValue: ({ trade }) => trade.screenshotCount,
    // A count of zero leaves the cell empty but still sorts as 0.
    render: ({ trade }) => (trade.screenshotCount === 0 ? null : <ShotsCell count={trade.screenshotCount} />),
  },
  {
    id: 'r',
    label: 'R',
    align: 'right',
    sortValue: ({ r }) => r ?? MISSING,
    render: ({ r }) => (r === null ? '—' : <ResultText value={r} format={formatR} />),
  },
  {
    id: 'postExit',
    label: 'Post-exit',
    align: 'right',
    sortValue: (row) => postExitValue(row) ?? MISSING,
    render: (row) => {
      const value = postExitValue(row);
      const { postExit } = row.trade;
      // The value is already null whenever postExit is, but the type checker can't tell that, so
      // postExit is tested too before its fields are read.
      return value === null || postExit === null ? (
        '—'
      ) : (
        <PostExitCell value={value} unit={row.unit} ticks={postExit.ticks} dollars={postExit.dollars} />
      );
    },
  },
  {
    id: 'bookmark',
    label: 'Bookmark',
    header: <Bookmark />,
    align: 'center',
    // A sort value must be a number or text, so the mark is ranked as 1 or 0.
    sortValue: ({ trade }) => (trade.bookmarked ? 1 : 0),
    render: ({ trade }) => <BookmarkCell trade={trade} />,
  },
];

/**
 * The fixed columns only; tradeColumnIds adds those of checklists and named values.
 */
export const TRADE_COLUMN_IDS: readonly string[] = COLUMNS.map(({ id }) => id);

/**
 * The strategy stands at index 3, so this is 4, and the trader's own columns go between strategy
 * and account. Without a 'strategy' column indexOf would give -1, and they would come first.
 */
const OWN_COLUMNS_AT = TRADE_COLUMN_IDS.indexOf('strategy') + 1;

/** Every column of a list: the fixed ones, with the trader's checklists and values after the strategy. */
export function tradeColumns(
  tagGroups: readonly TagGroup[] | null,
  valueNames: readonly string[] = [],
): readonly TradeColumn[] {
  // Null tag groups count as none, so the table has its fixed columns either way.
  const checklists = (tagGroups ?? []).filter((group) => group.kind === 'checklist');
  // Hands back the constant itself, so repeated calls give the same array and nothing that
  // compares it sees a change.
  if (checklists.length === 0 && valueNames.length === 0) return COLUMNS;
  return [
    ...COLUMNS.slice(0, OWN_COLUMNS_AT),
    ...checklists.map(checklistColumn),
    ...valueNames.map(valueColumn),
    ...COLUMNS.slice(OWN_COLUMNS_AT),
  ];
}

export function tradeColumnIds(tagGroups: readonly TagGroup[] | null, valueNames: readonly string[] = []): string[] {
  return tradeColumns(tagGroups, valueNames).map(({ id }) => id);
}

/**
 * True for 'checklist:12', false for 'checklist:' or 'checklist:a'. The pattern repeats
 * CATEGORY_PREFIX, so the two must change together.
 */
export function isCategoryColumnId(id: string): boolean {
  return /^checklist:\d+$/.test(id);
}

/** How far the price ran on after the exit: in ticks, or as R of the trade's risk. */
function postExitValue({ trade, unit }: Pick<TradeRow, 'trade' | 'unit'>): number | null {
  // Null here means that no post-exit figures are on the trade. In R the answer depends on the
  // trade's initial risk as well.
  if (trade.postExit === null) return null;
  return unit === 'r' ? shownValue(toR(trade.postExit.dollars, initialRisk(trade))) : trade.postExit.ticks;
}

/**
 * The id carries the group's id, not its name, so renaming a checklist keeps its place in a saved
 * order.
 */
function checklistColumn(group: TagGroup): TradeColumn {
  return {
    id: `${CATEGORY_PREFIX}${group.id}`,
    label: group.name,
    align: 'left',
    sortValue: ({ trade }) => categoryNames(trade, group),
    render: ({ trade }) => <CategoryCell trade={trade} group={group} />,
  };
}

/**
 * The id is in lower case, so 'Heat' and 'heat' would both give 'value:heat', while the label
 * keeps the spelling passed in. Unlike a checklist's, this id changes when the name does.
 */
function valueColumn(name: string): TradeColumn {
  return {
    id: `${VALUE_PREFIX}${name.toLowerCase()}`,
    label: name,
    align: 'right',
    sortValue: ({ trade }) => valueNamed(trade, name) ?? MISSING,
    render: ({ trade }) => {
      const value = valueNamed(trade, name);
      // Only undefined counts as missing; a value of 0 is formatted and shown.
      return value === undefined ? '—' : <span className="muted">{formatValue(value)}</span>;
    },
  };
}
