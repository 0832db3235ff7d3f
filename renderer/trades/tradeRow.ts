import { priceDecimals, ticksPerContract } from '../../shared/contracts';
import type { ResultUnit } from '../../shared/resultUnit';
import { durationSeconds, type RiskSettings, type RMode, riskSettings, rValue } from '../../shared/risk';
import type { TagGroup } from '../../shared/tags';
import type { StoredTrade } from '../../shared/trade';
import { tagIdsOf, tagNames } from './tagText';

/** A trade with what the columns show of it beyond its own fields. */
export type TradeRow = {
  trade: StoredTrade;
  r: number | null;
  /** In the result unit; null in R without a risk. */
  result: number | null;
  unit: ResultUnit;
  /** The names of the trade's strategies, or the empty text. */
  strategy: string;
  ticks: number | null;
  seconds: number;
  /** Decimals of the product's prices. */
  decimals: number;
};

/** What the page's result unit has to tell a row. */
export type ResultReader = { unit: ResultUnit; of: (trade: StoredTrade) => number | null };

type Inputs = { rMode: RMode; unit: ResultUnit; tagGroups: readonly TagGroup[] | null; risk: RiskSettings };

// Tables sort the same trades again and again; a row stays good for as long as its trade's record does.
const remembered = new WeakMap<StoredTrade, { inputs: Inputs; row: TradeRow }>();

/** The trades as rows; a row made before from the same record and settings is handed out again. */
export function tradeRows(
  trades: readonly StoredTrade[],
  rMode: RMode,
  tagGroups: readonly TagGroup[] | null,
  result: ResultReader,
): TradeRow[] {
  const inputs: Inputs = { rMode, unit: result.unit, tagGroups, risk: riskSettings() };
  return trades.map((trade) => {
    const known = remembered.get(trade);
    if (known && sameInputs(known.inputs, inputs)) return known.row;
    const row: TradeRow = {
      trade,
      r: rValue(trade, rMode),
      result: result.of(trade),
      unit: result.unit,
      strategy: tagGroups === null ? '' : tagNames(tagGroups, 'strategy', tagIdsOf(trade)),
      ticks: ticksPerContract(trade),
      seconds: durationSeconds(trade),
      decimals: priceDecimals(trade.symbol),
    };
    remembered.set(trade, { inputs, row });
    return row;
  });
}

function sameInputs(a: Inputs, b: Inputs): boolean {
  return a === b || (a.rMode === b.rMode && a.unit === b.unit && a.tagGroups === b.tagGroups && a.risk === b.risk);
}
