/*
 * Stores one text of notes per week in weekly_notes, with the time of its last saving. A week
 * without notes has no row: saving blank text deletes it, and reading a missing one gives an empty
 * string, so the two lists need no filter for empty weeks.
 */
import type { WeeklyNote } from '../../shared/trades/sessions';
import type { Journal } from './database';

/** The week's notes, empty when there are none. */
export function getWeeklyNote(journal: Journal, week: string): string {
  return journal.prepare<[string], string>('SELECT notes FROM weekly_notes WHERE week = ?').pluck().get(week) ?? '';
}

export function saveWeeklyNote(journal: Journal, week: string, notes: string, now = new Date()): void {
  // Spaces and line breaks alone count as blank; any other text is stored untrimmed.
  if (notes.trim() === '') {
    journal.prepare('DELETE FROM weekly_notes WHERE week = ?').run(week);
    return;
  }
  journal
    .prepare(
      `INSERT INTO weekly_notes (week, notes, updated_at) VALUES (?, ?, ?)
       ON CONFLICT (week) DO UPDATE SET notes = excluded.notes, updated_at = excluded.updated_at`,
    )
    .run(week, notes, now.toISOString());
}

export function listWeeklyNotes(journal: Journal): WeeklyNote[] {
  return journal.prepare<[], WeeklyNote>('SELECT week, notes FROM weekly_notes ORDER BY week').all();
}

export function listNotedWeeks(journal: Journal): string[] {
  return journal.prepare<[], string>('SELECT week FROM weekly_notes ORDER BY week').pluck().all();
}
