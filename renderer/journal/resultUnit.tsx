import { createContext, type ReactNode, useContext, useMemo } from 'react';
import { isResultUnit, type ResultUnit, resultOf, tradeResult, tradesWithResult } from '../../shared/trades/resultUnit';
import { isRMode, type RMode } from '../../shared/trades/risk';
import type { StoredTrade } from '../../shared/trades/trade';
import { formatCurrency, formatCurrencyWhole, formatNumber, formatR, formatRShort } from '../../shared/values/format';
import { usePersistentState, writePersistentState } from '../kit/preferences/preferences';

export type UnitChoice = { unit: ResultUnit; rMode: RMode };

/** The trader's choice; a page whose figures follow it later gives them the one that they were worked out in. */
export const ResultUnitContext = createContext<UnitChoice>({ unit: 'dollars', rMode: 'net' });

const UNIT_KEY = 'ui.resultUnit';

/** Makes the trader's unit that of every result inside it. */
export function ResultUnitProvider({ children }: { children: ReactNode }) {
  const [unit] = usePersistentState<ResultUnit>(UNIT_KEY, 'dollars', isResultUnit);
  const [rMode] = useRMode();
  const value = useMemo(() => ({ unit, rMode }), [unit, rMode]);
  return <ResultUnitContext value={value}>{children}</ResultUnitContext>;
}

/** Changes the unit of every result in the window. */
export function setResultUnit(unit: ResultUnit): void {
  writePersistentState(UNIT_KEY, unit);
}

/** The setting, to change it; what only draws by it asks `useResultUnit`. */
export function useRMode() {
  return usePersistentState<RMode>('ui.rMode', 'net', isRMode);
}

export type PageResultUnit = {
  unit: ResultUnit;
  rMode: RMode;
  /** Whether results are after commissions. */
  basis: 'Net' | 'Gross';
  /** What a sum of results is called: "Net P&L", "Net R" or "Gross R". */
  title: string;
  /** The trade's result; null in R when the trade has no initial risk. */
  of: (trade: StoredTrade) => number | null;
  /** The trades that have a result. */
  counted: (trades: readonly StoredTrade[]) => StoredTrade[];
  /** The trade's result, 0 when it has none. */
  value: (trade: StoredTrade) => number;
  format: (result: number) => string;
  formatShort: (result: number) => string;
  /** How many of the trades the figures in R come from; null when they come from all. */
  coverage: (trades: readonly StoredTrade[]) => string | null;
};

export function useResultUnit(): PageResultUnit {
  const { unit, rMode } = useContext(ResultUnitContext);
  // One object for each choice: figures are remembered by it, also from one visit of a page to the next.
  const key = `${unit} ${rMode}`;
  const result = known.get(key) ?? pageResultUnit(unit, rMode);
  known.set(key, result);
  return result;
}

const known = new Map<string, PageResultUnit>();

export function pageResultUnit(unit: ResultUnit, rMode: RMode): PageResultUnit {
  const inR = unit === 'r';
  const basis = inR && rMode === 'gross' ? 'Gross' : 'Net';
  const counted = (trades: readonly StoredTrade[]) => tradesWithResult(trades, unit, rMode);
  return {
    unit,
    rMode,
    basis,
    title: `${basis} ${inR ? 'R' : 'P&L'}`,
    of: (trade) => tradeResult(trade, unit, rMode),
    counted,
    value: resultOf(unit, rMode),
    format: inR ? formatR : formatCurrency,
    formatShort: inR ? formatRShort : formatCurrencyWhole,
    coverage: (trades) => {
      const count = inR ? counted(trades).length : trades.length;
      return count === trades.length ? null : `R from ${formatNumber(count)} of ${formatNumber(trades.length)} trades`;
    },
  };
}
