/*
 * Connects the page's requests about days, weeks and their notes to the journal's store. Arguments
 * arrive as unknown, and a wrong one throws before the store is touched. A refused tag change
 * takes another way: attempt turns a TagError into an answer the page can show. Deleted sessions
 * are restored or purged by id.
 */
import { IPC_CHANNELS } from '../../../bridge/channels';
import { isSessionDay, isSessionNotes, isSessionTagChange, isWeekStart } from '../../../shared/trades/sessions';
import { isTradeIdList } from '../../../shared/trades/trade';
import { listCovers } from '../../store/screenshots';
import {
  deleteSession,
  getSession,
  listDeletedSessions,
  listNotedDays,
  listSessions,
  purgeSessions,
  restoreSessions,
  saveSessionNotes,
  setSessionTag,
} from '../../store/sessionRecords';
import { TagError } from '../../store/tags/tagLists';
import { getWeeklyNote, listNotedWeeks, listWeeklyNotes, saveWeeklyNote } from '../../store/weeklyNotes';
import type { Services } from '../services';
import { attempt } from './attempt';
import type { ScreenshotFiles } from './needs';

/** Day records and weekly notes, with the diary and the gallery that show them. */
export function registerSessionHandlers(services: Services & ScreenshotFiles): void {
  const { journal, handle, deleteScreenshotFiles } = services;

  handle(IPC_CHANNELS.getSession, (day) => {
    if (!isSessionDay(day)) throw new Error('Invalid date');
    return getSession(journal, day);
  });

  handle(IPC_CHANNELS.saveSessionNotes, (day, notes) => {
    if (!isSessionDay(day) || !isSessionNotes(notes)) throw new Error('Invalid session notes');
    return saveSessionNotes(journal, day, notes);
  });

  handle(IPC_CHANNELS.listNotedDays, () => listNotedDays(journal));

  handle(IPC_CHANNELS.setSessionTag, (change) => {
    // The day is checked on its own as well, since it is also used below to read the session back.
    if (!isSessionTagChange(change) || !isSessionDay(change.day)) throw new Error('Invalid session change');
    const outcome = attempt(TagError, () => setSessionTag(journal, change));
    // Read after the change, so the page gets the session as it is now stored. A refusal goes back
    // just as attempt gave it.
    return outcome.ok ? { ok: true, session: getSession(journal, change.day) } : outcome;
  });

  handle(IPC_CHANNELS.deleteSession, (day) => {
    if (!isSessionDay(day)) throw new Error('Invalid date');
    deleteSession(journal, day);
  });

  handle(IPC_CHANNELS.listDeletedSessions, () => listDeletedSessions(journal));
  handle(IPC_CHANNELS.restoreSessions, (ids) => restoreSessions(journal, checkedIds(ids)));
  // What the purge returns names the screenshot files to delete, so it has to finish before they
  // go.
  handle(IPC_CHANNELS.purgeSessions, (ids) => deleteScreenshotFiles(purgeSessions(journal, checkedIds(ids))));

  handle(IPC_CHANNELS.getWeeklyNote, (week) => {
    if (!isWeekStart(week)) throw new Error('Invalid week');
    return getWeeklyNote(journal, week);
  });

  handle(IPC_CHANNELS.saveWeeklyNote, (week, notes) => {
    if (!isWeekStart(week) || !isSessionNotes(notes)) throw new Error('Invalid weekly note');
    saveWeeklyNote(journal, week, notes);
  });

  handle(IPC_CHANNELS.listNotedWeeks, () => listNotedWeeks(journal));
  handle(IPC_CHANNELS.listDiary, () => ({ days: listSessions(journal), weeks: listWeeklyNotes(journal) }));
  handle(IPC_CHANNELS.listGalleryCovers, () => listCovers(journal));
}

/**
 * The check for lists of trade ids serves for session ids too, so its limits hold here as well. A
 * list that fails it is refused as a whole.
 */
function checkedIds(ids: unknown): number[] {
  if (!isTradeIdList(ids)) throw new Error('Invalid list');
  return ids;
}
