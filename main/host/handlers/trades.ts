/*
 * Answers the page's requests to add, edit, tag, annotate, delete, restore and purge trades.
 * Handlers that take arguments check them first and throw on a bad shape, so the store sees only
 * well-formed input. Changes that may move a trade's measured figures pass through `measured` on
 * their way back. Refusals of a value or a tag return as an outcome instead of an exception.
 */
import { IPC_CHANNELS } from '../../../bridge/channels';
import type { BulkNoteRequest, BulkTagRequest, TradeValueChange } from '../../../bridge/operations';
import { draftProblems, isTradeDraft, type TradeDraft } from '../../../shared/trades/draft';
import { isJournalChanges, isTradeIdList, type StoredTrade } from '../../../shared/trades/trade';
import { isFiniteNumber, isRecord, isText, isWholeNumber } from '../../../shared/values/checks';
import { TagError } from '../../store/tags/tagLists';
import { setTagOnTrades } from '../../store/tags/tagMarks';
import { deleteTrades, listDeletedTrades, purgeTrades, restoreTrades } from '../../store/trades/deletedTrades';
import { addTrade, editTrade, resetTradeEdits } from '../../store/trades/handEntry';
import { appendJournalNote, updateJournalFields } from '../../store/trades/journalFields';
import { getTrade, getTrades } from '../../store/trades/trades';
import { setTradeValue, TradeValueError } from '../../store/trades/tradeValues';
import type { Services } from '../services';
import { attempt } from './attempt';
import type { PriceMeasuring, ScreenshotFiles } from './needs';

/**
 * Holds for the text that one request adds, not for the note it is appended to.
 */
const MAX_NOTE_LENGTH = 20_000;

export function registerTradeHandlers(services: Services & PriceMeasuring & ScreenshotFiles): void {
  const { journal, handle, measureTrades, deleteScreenshotFiles } = services;

  /** A trade's MFE, MAE and post-exit figures hang on its core fields and its stop. */
  const measured = <Trade extends StoredTrade | undefined>(trade: Trade): Trade => {
    // An undefined trade goes back unmeasured, as the store answered it.
    if (trade) measureTrades([trade.id]);
    return trade;
  };

  handle(IPC_CHANNELS.updateJournalFields, (id, changes) => {
    if (!isWholeNumber(id) || !isJournalChanges(changes)) throw new Error('Invalid trade update');
    const trade = updateJournalFields(journal, id, changes);
    // Of these fields only the stop bears on the measured figures, so other changes skip the work.
    // The test is for undefined: a `stopOverride` of null would still be measured.
    return changes.stopOverride === undefined ? trade : measured(trade);
  });

  handle(IPC_CHANNELS.addTrade, (draft, commission) => {
    // Null is a case of its own, apart from 0: both pass, while -1 throws.
    if (commission !== null && !(isFiniteNumber(commission) && commission >= 0)) throw new Error('Invalid commission');
    // The draft is checked while the arguments are worked out, so a bad one throws before
    // `addTrade` runs.
    return measured(addTrade(journal, checkedDraft(draft), commission));
  });

  handle(IPC_CHANNELS.editTrade, (id, draft) => {
    if (!isWholeNumber(id)) throw new Error('Invalid trade');
    return measured(editTrade(journal, id, checkedDraft(draft)));
  });

  handle(IPC_CHANNELS.resetTradeEdits, (id) => {
    if (!isWholeNumber(id)) throw new Error('Invalid trade');
    return measured(resetTradeEdits(journal, id));
  });

  handle(IPC_CHANNELS.setTradeValue, (change) => {
    if (!isTradeValueChange(change)) throw new Error('Invalid trade value');
    const { tradeId, name, value } = change;
    // A `TradeValueError` becomes an outcome that isn't ok and goes to the page as it is. The
    // trade is read only after a success, so the answer shows what was stored.
    const outcome = attempt(TradeValueError, () => setTradeValue(journal, tradeId, name, value));
    return outcome.ok ? { ok: true, trade: getTrade(journal, tradeId) } : outcome;
  });

  handle(IPC_CHANNELS.setTagOnTrades, (request) => {
    if (!isBulkTagRequest(request)) throw new Error('Invalid bulk tag request');
    const { tradeIds, tagId, selected } = request;
    const outcome = attempt(TagError, () => setTagOnTrades(journal, tradeIds, tagId, selected));
    // Read after the change, so that the page gets each trade with its new tags.
    return outcome.ok ? { ok: true, trades: getTrades(journal, tradeIds) } : outcome;
  });

  handle(IPC_CHANNELS.appendNote, (request) => {
    if (!isBulkNoteRequest(request)) throw new Error('Invalid bulk note request');
    appendJournalNote(journal, request.tradeIds, request.text);
    return { ok: true, trades: getTrades(journal, request.tradeIds) };
  });

  handle(IPC_CHANNELS.deleteTrades, (tradeIds) => deleteTrades(journal, checkedIds(tradeIds)));
  handle(IPC_CHANNELS.listDeletedTrades, () => listDeletedTrades(journal));
  handle(IPC_CHANNELS.restoreTrades, (tradeIds) => restoreTrades(journal, checkedIds(tradeIds)));

  // The journal is purged first, because `purgeTrades` answers what `deleteScreenshotFiles` works
  // on. If deleting files fails, the request fails although the purge has run.
  handle(IPC_CHANNELS.purgeTrades, async (tradeIds) => {
    const ids = checkedIds(tradeIds);
    const before = listDeletedTrades(journal).length;
    await deleteScreenshotFiles(purgeTrades(journal, ids));
    // Counted by the bin and not by the ids asked for: 5 before and 3 after answer 2.
    return before - listDeletedTrades(journal).length;
  });
}

function checkedDraft(draft: unknown): TradeDraft {
  // The order matters: `draftProblems` reads a draft whose shape is already settled. A single key
  // in its result is enough to refuse.
  if (!isTradeDraft(draft) || Object.keys(draftProblems(draft)).length > 0) throw new Error('Invalid trade');
  return draft;
}

function checkedIds(tradeIds: unknown): number[] {
  if (!isTradeIdList(tradeIds)) throw new Error('Invalid trade list');
  return tradeIds;
}

/** NaN passes: the store refuses it in words for the trader. */
function isTradeValueChange(value: unknown): value is TradeValueChange {
  // `isRecord` stands first, so that null can't make the property reads throw. `typeof` is what
  // lets NaN by, and null is accepted as a value too.
  return (
    isRecord(value) &&
    isWholeNumber(value.tradeId) &&
    typeof value.name === 'string' &&
    (value.value === null || typeof value.value === 'number')
  );
}

function isBulkTagRequest(value: unknown): value is BulkTagRequest {
  return (
    isRecord(value) &&
    isTradeIdList(value.tradeIds) &&
    isWholeNumber(value.tagId) &&
    typeof value.selected === 'boolean'
  );
}

function isBulkNoteRequest(value: unknown): value is BulkNoteRequest {
  return isRecord(value) && isTradeIdList(value.tradeIds) && isText(value.text, MAX_NOTE_LENGTH);
}
