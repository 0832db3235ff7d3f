import { priceDecimals, ticksPerContract } from '../../../shared/trades/contracts';
import type { ResultUnit } from '../../../shared/trades/resultUnit';
import { durationSeconds, type RiskSettings, type RMode, riskSettings, rValue } from '../../../shared/trades/risk';
import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { shownValue } from '../../../shared/values/money';
import { tagIdsOf, tagNames } from '../tags/tagText';

/** What the page's result unit has to tell a row. */
export type ResultReader = { unit: ResultUnit; rMode: RMode; of: (trade: StoredTrade) => number | null };

type RowSettings = {
  tagGroups: readonly TagGroup[] | null;
  result: ResultReader;
  risk: RiskSettings;
};

/**
 * A trade with what the columns show of it beyond its own fields. Figures are worked out when asked for: of a long list
 * that is only the rows in view and the column sorted by.
 */
export class TradeRow {
  constructor(
    readonly trade: StoredTrade,
    readonly settings: RowSettings,
  ) {}

  get r(): number | null {
    return shownValue(rValue(this.trade, this.settings.result.rMode));
  }
  /** In the result unit; null in R without a risk. */
  get result(): number | null {
    return shownValue(this.settings.result.of(this.trade));
  }
  get unit(): ResultUnit {
    return this.settings.result.unit;
  }
  /** The names of the trade's strategies, or the empty text. */
  get strategy(): string {
    const { tagGroups } = this.settings;
    return tagGroups === null ? '' : tagNames(tagGroups, 'strategy', tagIdsOf(this.trade));
  }
  get ticks(): number | null {
    return ticksPerContract(this.trade);
  }
  get seconds(): number {
    return durationSeconds(this.trade);
  }
  /** Decimals of the product's prices. */
  get decimals(): number {
    return priceDecimals(this.trade.symbol);
  }
}

// Tables sort the same trades again and again; a row stays the same object, and as drawn, while nothing in it changes.
const remembered = new WeakMap<StoredTrade, TradeRow>();

export function tradeRows(
  trades: readonly StoredTrade[],
  tagGroups: readonly TagGroup[] | null,
  result: ResultReader,
): TradeRow[] {
  const settings: RowSettings = { tagGroups, result, risk: riskSettings() };
  return trades.map((trade) => {
    const known = remembered.get(trade);
    if (known && areSame(known.settings, settings)) return known;
    const row = new TradeRow(trade, settings);
    remembered.set(trade, row);
    return row;
  });
}

function areSame(a: RowSettings, b: RowSettings): boolean {
  return (
    a === b ||
    (a.tagGroups === b.tagGroups &&
      a.result.unit === b.result.unit &&
      a.result.rMode === b.result.rMode &&
      a.risk === b.risk)
  );
}
