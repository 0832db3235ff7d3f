import { isDayText } from '../time/days';
import { isFiniteNumber, isId, isListOf, isOneOf, isRecord, isText } from '../values/checks';

const DATE_PRESETS = ['all', 'day', 'week', 'month', 'year', 'custom'] as const;
export type DatePreset = (typeof DATE_PRESETS)[number];

/** HH:MM to HH:MM, both included; a window whose start is later than its end runs past midnight. */
export type TimeWindow = { from: string; to: string };

export type DateFilter = {
  preset: DatePreset;
  /** The day whose day, week, month or year is meant. */
  anchor: string;
  /** The custom range, in either order. */
  from: string;
  to: string;
  /** On the recorded clock, not the trading day's. */
  time?: TimeWindow;
};

/** A trade passes when it has the value and it lies in the range; an absent end is open. */
export type ValueRange = { name: string; min?: number; max?: number };

export type TagMatch = 'all' | 'any';

export type TagFilter = {
  strategies: number[];
  /** Also trades without any strategy. */
  noStrategy: boolean;
  strategyMatch: TagMatch;
  /** Checklist and pre-trade items. */
  checklist: number[];
  noChecklist: boolean;
  checklistMatch: TagMatch;
};

/** Which trades the pages show; an empty list means no limit. */
export type TradeFilter = {
  date: DateFilter;
  accounts: string[];
  symbols: string[];
  side: 'all' | 'long' | 'short';
  type: 'all' | 'real' | 'sim';
  tags: TagFilter;
  values?: ValueRange[];
};

export function emptyTagFilter(): TagFilter {
  return {
    strategies: [],
    noStrategy: false,
    strategyMatch: 'any',
    checklist: [],
    noChecklist: false,
    checklistMatch: 'all',
  };
}

export function isTradeFilter(value: unknown): value is TradeFilter {
  return (
    isRecord(value) &&
    isDateFilter(value.date) &&
    isListOf(value.accounts, isName) &&
    isListOf(value.symbols, isName) &&
    isOneOf(value.side, ['all', 'long', 'short']) &&
    isOneOf(value.type, ['all', 'real', 'sim']) &&
    isTagFilter(value.tags) &&
    (value.values === undefined || isListOf(value.values, isValueRange))
  );
}

function isTagFilter(value: unknown): value is TagFilter {
  return (
    isRecord(value) &&
    isListOf(value.strategies, isId) &&
    typeof value.noStrategy === 'boolean' &&
    isOneOf(value.strategyMatch, ['all', 'any']) &&
    isListOf(value.checklist, isId) &&
    typeof value.noChecklist === 'boolean' &&
    isOneOf(value.checklistMatch, ['all', 'any'])
  );
}

function isTimeWindow(value: unknown): value is TimeWindow {
  return isRecord(value) && isClockTime(value.from) && isClockTime(value.to);
}

function isValueRange(value: unknown): value is ValueRange {
  return isRecord(value) && isText(value.name, undefined, 1) && isOpenEnd(value.min) && isOpenEnd(value.max);
}

function isDateFilter(value: unknown): value is DateFilter {
  return (
    isRecord(value) &&
    isOneOf(value.preset, DATE_PRESETS) &&
    isDayText(value.anchor) &&
    isDayText(value.from) &&
    isDayText(value.to) &&
    (value.time === undefined || isTimeWindow(value.time))
  );
}

function isName(value: unknown): value is string {
  return typeof value === 'string';
}

function isClockTime(value: unknown): value is string {
  return typeof value === 'string' && /^([01]\d|2[0-3]):[0-5]\d$/.test(value);
}

function isOpenEnd(value: unknown): value is number | undefined {
  return value === undefined || isFiniteNumber(value);
}
