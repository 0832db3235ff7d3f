import { isAboveZero, isFiniteNumber, isOneOf, isRecord } from '../values/checks';
import { roundCents, roundSum } from '../values/money';
import { findContract, roundPrice, ticksOf } from './contracts';
import type { Direction, StoredTrade } from './trade';

const RISK_UNITS = ['trade', 'contract', 'ticks'] as const;
const DEFAULT_USES = ['noStop', 'always'] as const;
const BREAKEVEN_UNITS = ['dollars', 'ticks'] as const;

export type RiskSettings = {
  /** Null when the trader has no default risk. */
  defaultRisk: number | null;
  defaultRiskUnit: (typeof RISK_UNITS)[number];
  /** Whether the default risk serves only trades without a usable stop, or goes ahead of the stop. */
  useDefault: (typeof DEFAULT_USES)[number];
  /** Show the stop price that the default risk implies. */
  estimateStop: boolean;
  /** Trades whose gross P&L stays within this distance of zero count as breakeven. */
  breakevenTolerance: number;
  breakevenUnit: (typeof BREAKEVEN_UNITS)[number];
};

export const DEFAULT_RISK_SETTINGS: RiskSettings = {
  defaultRisk: null,
  defaultRiskUnit: 'trade',
  useDefault: 'noStop',
  estimateStop: true,
  breakevenTolerance: 0,
  breakevenUnit: 'dollars',
};

const MAX_DEFAULT_RISK = 1_000_000;
const MAX_BREAKEVEN_TOLERANCE = 100_000;

export function isRiskSettings(value: unknown): value is RiskSettings {
  return (
    isRecord(value) &&
    (value.defaultRisk === null ||
      (isFiniteNumber(value.defaultRisk) && value.defaultRisk > 0 && value.defaultRisk <= MAX_DEFAULT_RISK)) &&
    isOneOf(value.defaultRiskUnit, RISK_UNITS) &&
    isOneOf(value.useDefault, DEFAULT_USES) &&
    typeof value.estimateStop === 'boolean' &&
    isFiniteNumber(value.breakevenTolerance) &&
    value.breakevenTolerance >= 0 &&
    value.breakevenTolerance <= MAX_BREAKEVEN_TOLERANCE &&
    isOneOf(value.breakevenUnit, BREAKEVEN_UNITS)
  );
}

let active = DEFAULT_RISK_SETTINGS;

/** The settings that every figure here is worked out under. */
export function riskSettings(): RiskSettings {
  return active;
}

/** Makes the settings active; it stores nothing. */
export function setRiskSettings(settings: RiskSettings | null | undefined): void {
  active = settings ?? DEFAULT_RISK_SETTINGS;
}

const R_MODES = ['net', 'gross'] as const;
/** The P&L on which R is measured. */
export type RMode = (typeof R_MODES)[number];

export function isRMode(value: unknown): value is RMode {
  return isOneOf(value, R_MODES);
}

export function netPnl(trade: Pick<StoredTrade, 'grossPnl' | 'commission'>): number {
  return roundCents(trade.grossPnl - trade.commission);
}

type Position = Pick<StoredTrade, 'symbol' | 'entryPrice' | 'quantity'>;
type RiskedTrade = Position & Pick<StoredTrade, 'stopPrice' | 'riskOverride'>;

/** Money at risk between the entry and a stop price, whichever side it lies on; null for an unknown product. */
export function riskFromStop(trade: Position, stopPrice: number): number | null {
  const move = Math.abs(trade.entryPrice - stopPrice);
  return moneyOf(move, trade);
}

/** Money gained at a target price; negative when it lies on the losing side. */
function rewardAtTarget(trade: Position & Pick<StoredTrade, 'direction'>, targetPrice: number): number | null {
  const move = trade.direction === 'long' ? targetPrice - trade.entryPrice : trade.entryPrice - targetPrice;
  return moneyOf(move, trade);
}

function moneyOf(move: number, trade: Position): number | null {
  const spec = findContract(trade.symbol);
  return spec ? roundCents(ticksOf(move, spec) * spec.tickValue * trade.quantity) : null;
}

function defaultRiskFor(
  trade: Pick<StoredTrade, 'symbol' | 'quantity'>,
  settings: RiskSettings = active,
): number | null {
  const { defaultRisk, defaultRiskUnit } = settings;
  if (defaultRisk === null || defaultRiskUnit === 'trade') return defaultRisk;
  if (defaultRiskUnit === 'contract') return roundCents(defaultRisk * trade.quantity);
  const spec = findContract(trade.symbol);
  return spec ? roundCents(defaultRisk * spec.tickValue * trade.quantity) : null;
}

type RiskSource = 'override' | 'stop' | 'default';
export type FoundRisk = { risk: number; source: RiskSource };

export function riskWithSource(trade: RiskedTrade): FoundRisk | null {
  if (trade.riskOverride !== null) return { risk: trade.riskOverride, source: 'override' };
  const atStop = trade.stopPrice === null ? null : riskFromStop(trade, trade.stopPrice);
  const fromStop: FoundRisk | null = atStop === null ? null : { risk: atStop, source: 'stop' };
  const byDefault = defaultRiskFor(trade);
  const fromDefault: FoundRisk | null = byDefault === null ? null : { risk: byDefault, source: 'default' };
  return active.useDefault === 'always' ? (fromDefault ?? fromStop) : (fromStop ?? fromDefault);
}

/** Whether the trader said what the trade could lose: a default risk only fills in for it. */
export function hasOwnRisk(trade: RiskedTrade): boolean {
  const found = riskWithSource(trade);
  return found !== null && found.source !== 'default' && found.risk > 0;
}

export function initialRisk(trade: RiskedTrade): number | null {
  return riskWithSource(trade)?.risk ?? null;
}

/** An amount as a multiple of the risk, fine enough to be added up; null without a risk above zero. */
export function toR(amount: number, risk: number | null | undefined): number | null {
  return risk === null || risk === undefined || !(risk > 0) ? null : roundSum(amount / risk);
}

export function rValue(trade: RiskedTrade & Pick<StoredTrade, 'grossPnl' | 'commission'>, mode: RMode): number | null {
  return toR(mode === 'net' ? netPnl(trade) : trade.grossPnl, initialRisk(trade));
}

/** The R that the trade would make at its target. */
export function plannedR(trade: RiskedTrade & Pick<StoredTrade, 'direction' | 'targetPrice'>): number | null {
  if (trade.targetPrice === null) return null;
  const reward = rewardAtTarget(trade, trade.targetPrice);
  return reward === null ? null : toR(reward, initialRisk(trade));
}

/** The stop price that the default risk implies, for a trade that has none. */
export function estimatedStop(trade: RiskedTrade & Pick<StoredTrade, 'direction'>): number | null {
  if (!active.estimateStop || trade.stopPrice !== null) return null;
  const found = riskWithSource(trade);
  const spec = findContract(trade.symbol);
  if (found?.source !== 'default' || !spec || !(trade.quantity > 0)) return null;
  const ticks = Math.round(found.risk / (spec.tickValue * trade.quantity));
  if (ticks <= 0) return null;
  const distance = ticks * spec.tickSize;
  return roundPrice(
    trade.symbol,
    trade.direction === 'long' ? trade.entryPrice - distance : trade.entryPrice + distance,
  );
}

/** Why a price can't be the trade's stop, or null when it can. */
export function stopPriceProblem(direction: Direction, entryPrice: number, stopPrice: number): string | null {
  if (!isAboveZero(stopPrice)) return 'Enter a price above zero.';
  if (stopPrice === entryPrice) return 'The stop equals the entry price, so there is no risk to measure.';
  if (direction === 'long' && stopPrice > entryPrice) {
    return 'For a long trade, the stop must be below the entry price.';
  }
  if (direction === 'short' && stopPrice < entryPrice) {
    return 'For a short trade, the stop must be above the entry price.';
  }
  return null;
}

/**
 * The stop that tells a trade's risk after its order's stop has moved. One at the entry or beyond only keeps a profit: it
 * says nothing of what was risked, and never takes the place of one that does.
 */
export function movedStop(
  { direction, entryPrice }: Pick<StoredTrade, 'direction' | 'entryPrice'>,
  stop: number | null,
  movedTo: number | null,
): number | null {
  const isAtRisk = (price: number | null) => price !== null && stopPriceProblem(direction, entryPrice, price) === null;
  return movedTo !== null && isAtRisk(stop) && !isAtRisk(movedTo) ? stop : movedTo;
}

/** Why a price can't be the trade's target, or null when it can. */
export function targetPriceProblem(direction: Direction, entryPrice: number, targetPrice: number): string | null {
  if (!isAboveZero(targetPrice)) return 'Enter a price above zero.';
  if (direction === 'long' && targetPrice <= entryPrice) {
    return 'For a long trade, the target must be above the entry price.';
  }
  if (direction === 'short' && targetPrice >= entryPrice) {
    return 'For a short trade, the target must be below the entry price.';
  }
  return null;
}

export type Outcome = 'win' | 'loss' | 'breakeven';

/**
 * The breakeven tolerance is measured before commissions, the sign after them:
 * a trade stopped at its entry is breakeven even though its commission makes it a small loss.
 */
export function outcome(trade: Pick<StoredTrade, 'symbol' | 'quantity' | 'grossPnl' | 'commission'>): Outcome {
  if (isWithinTolerance(trade)) return 'breakeven';
  const net = netPnl(trade);
  if (net === 0) return 'breakeven';
  return net > 0 ? 'win' : 'loss';
}

function isWithinTolerance(trade: Pick<StoredTrade, 'symbol' | 'quantity' | 'grossPnl'>): boolean {
  const { breakevenTolerance, breakevenUnit } = active;
  if (!(breakevenTolerance > 0)) return false;
  const limit = breakevenTolerance + 1e-9;
  const distance = Math.abs(trade.grossPnl);
  if (breakevenUnit === 'dollars') return distance <= limit;
  const spec = findContract(trade.symbol);
  return spec !== undefined && trade.quantity !== 0 && distance / (spec.tickValue * trade.quantity) <= limit;
}

/** Whole seconds in the trade; 0 when a time can't be read. */
export function durationSeconds(trade: Pick<StoredTrade, 'entryTime' | 'exitTime'>): number {
  let seconds = durations.get(trade);
  if (seconds === undefined) {
    seconds = Math.max(0, Math.round((Date.parse(trade.exitTime) - Date.parse(trade.entryTime)) / 1000)) || 0;
    durations.set(trade, seconds);
  }
  return seconds;
}

/** Reading a date is costly, and every change of the filter asks for them all. */
const durations = new WeakMap<object, number>();

/** How many ticks apart the entries of two accounts may lie for one's stop to serve the other. */
export const ENTRY_TOLERANCE_TICKS = 2;
