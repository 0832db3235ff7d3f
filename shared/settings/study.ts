import type { DataFolder } from '../trades/excursions';
import { isFiniteNumber, isListOf, isOneOf, isRecord, isWholeNumber } from '../values/checks';

/** A chart in Sierra Chart that runs the companion study. */
export type StudyChart = {
  symbol: string;
  account: string;
  /** The chart's trade symbol, which may differ from the charted one. */
  tradeSymbol: string;
  lastSeen: string;
  connected: boolean;
  version: string;
  /** The last resend request that the chart carried out; missing when its study is too old to know them. */
  resent?: string;
  folder: string;
};

/** Progress of asking the connected charts to send their trades again. */
export type ResendState = {
  id: string;
  asked: number;
  answered: number;
  added: number;
  done: boolean;
  outdated: number;
};

export type StudyState = {
  enabled: boolean;
  folder: string | null;
  found: boolean;
  /** The one around it, which the study doesn't make. */
  dataFolder: DataFolder | null;
  folders: { path: string; found: boolean }[];
  charts: StudyChart[];
  problem: string | null;
  resend: ResendState | null;
};

/** Older studies don't know replay commands. */
export const REPLAY_STUDY_VERSION = '1.4.1';

/** Names one chart that runs the companion study. */
export type ReplayChart = { symbol: string; account: string; folder: string };

export function isReplayChart(value: unknown): value is ReplayChart {
  return (
    isRecord(value) &&
    typeof value.symbol === 'string' &&
    typeof value.account === 'string' &&
    typeof value.folder === 'string'
  );
}

/** Two installs of Sierra Chart may show the same symbol and account. */
export function chartKey({ folder, symbol, account }: ReplayChart): string {
  return `${folder}|${symbol}|${account}`;
}

/** `at` is the moment to replay from, on the platform's clock. */
export type ReplayRequest = { chart: ReplayChart; at: string; checkDepth: boolean };

const REPLAY_TIME = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}(:\d{2}(\.\d+)?)?$/;

export function isReplayRequest(value: unknown): value is ReplayRequest {
  return (
    isRecord(value) &&
    isReplayChart(value.chart) &&
    typeof value.at === 'string' &&
    REPLAY_TIME.test(value.at) &&
    typeof value.checkDepth === 'boolean'
  );
}

export type ReplayRefusal = 'failed' | 'notConnected' | 'oldStudy' | 'noDepth' | 'noData' | 'noAnswer';
export type ReplayResult = { ok: true; loading?: true } | { ok: false; reason: ReplayRefusal; message: string };

/** A monitor's place in physical screen pixels. */
export type MonitorRect = { x: number; y: number; width: number; height: number };

export function isMonitorRect(value: unknown): value is MonitorRect {
  return (
    isRecord(value) &&
    isWholeNumber(value.x) &&
    isWholeNumber(value.y) &&
    isWholeNumber(value.width, 1) &&
    isWholeNumber(value.height, 1)
  );
}

/** Converting between scaled and physical pixels can move an edge by a pixel or two. */
const EDGE_TOLERANCE = 2;

export function sameMonitor(a: MonitorRect, b: MonitorRect): boolean {
  return (['x', 'y', 'width', 'height'] as const).every((side) => Math.abs(a[side] - b[side]) <= EDGE_TOLERANCE);
}

const SHOT_TRIGGERS = ['off', 'firstLast', 'allFills'] as const;
export const SHOT_MODES = ['desktop', 'chart'] as const;
export type ShotTrigger = (typeof SHOT_TRIGGERS)[number];
export type ShotMode = (typeof SHOT_MODES)[number];

/** When and what the companion study captures; delays are in seconds, no monitors means all of them. */
export type ShotSettings = {
  trigger: ShotTrigger;
  mode: ShotMode;
  monitors: MonitorRect[];
  entryDelay: number;
  exitDelay: number;
  scaleDelay: number;
};
export const DEFAULT_SHOT_SETTINGS: ShotSettings = {
  trigger: 'off',
  mode: 'desktop',
  monitors: [],
  entryDelay: 0,
  exitDelay: 0,
  scaleDelay: 1,
};

export function isShotSettings(value: unknown): value is ShotSettings {
  return (
    isRecord(value) &&
    isOneOf(value.trigger, SHOT_TRIGGERS) &&
    isOneOf(value.mode, SHOT_MODES) &&
    isListOf(value.monitors, isMonitorRect) &&
    isDelay(value.entryDelay) &&
    isDelay(value.exitDelay) &&
    isDelay(value.scaleDelay)
  );
}

const MAX_SHOT_DELAY = 600;

export function isDelay(value: unknown): value is number {
  return isFiniteNumber(value) && value >= 0 && value <= MAX_SHOT_DELAY;
}

/** One of the computer's displays; the number is its place in the system's list, from 1. */
export type DisplayInfo = { number: number; label: string; primary: boolean; rect: MonitorRect };
