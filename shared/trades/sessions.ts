import { isCalendarDay, isDayText } from '../time/days';
import { weekdayOf } from '../time/tradingDay';
import { isFiniteNumber, isId, isRecord, isText } from '../values/checks';
import type { TradeTag } from './trade';

/** What the trader keeps on one trading day. */
export type SessionRecord = { day: string; notes: string; tags: TradeTag[] };

/** A day with content, for the diary; its tags stand in the order of their lists. */
export type SessionSummary = SessionRecord & { screenshotCount: number };

export type DeletedSession = {
  id: number;
  day: string;
  notes: string;
  tagCount: number;
  screenshotCount: number;
  deletedAt: string;
};

export type SessionTagChange = { day: string; tagId: number; selected: boolean; score: number | null };

/** A week is named by its Monday. */
export type WeeklyNote = { week: string; notes: string };

/** Of a day's and of a week's notes. */
export const MAX_SESSION_NOTES_LENGTH = 100_000;

const MONDAY = 1;

export function isSessionDay(value: unknown): value is string {
  return isCalendarDay(value);
}

export function isSessionNotes(value: unknown): value is string {
  return isText(value, MAX_SESSION_NOTES_LENGTH);
}

export function isWeekStart(value: unknown): value is string {
  return isCalendarDay(value) && weekdayOf(value) === MONDAY;
}

export function isSessionTagChange(value: unknown): value is SessionTagChange {
  return (
    isRecord(value) &&
    isDayText(value.day) &&
    isId(value.tagId) &&
    typeof value.selected === 'boolean' &&
    (value.score === null || isFiniteNumber(value.score))
  );
}
