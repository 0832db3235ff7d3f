/*
 * Lets the page list, edit, mark, restore and purge tags and their groups. Malformed requests
 * throw, while a change the store refuses with a TagError is turned by attempt into an answer with
 * a message.
 */
import { IPC_CHANNELS } from '../../../bridge/channels';
import { isTagCommand, isTagItemSelection, isTradeTagChange } from '../../../shared/trades/tags';
import { isRecord, isWholeNumber } from '../../../shared/values/checks';
import { listDeletedTagItems, purgeTagItems, restoreTagItems } from '../../store/tags/deletedTagItems';
import { applyTagCommand } from '../../store/tags/tagCommands';
import { groupUsage, listTagGroups, TagError, tagUsage } from '../../store/tags/tagLists';
import { setTradeTag } from '../../store/tags/tagMarks';
import { getTrade } from '../../store/trades/trades';
import type { Services } from '../services';
import { attempt } from './attempt';

export function registerTagHandlers({ journal, handle }: Services): void {
  handle(IPC_CHANNELS.listTagGroups, () => listTagGroups(journal));

  handle(IPC_CHANNELS.editTags, (command) => {
    if (!isTagCommand(command)) throw new Error('Invalid tag change');
    const outcome = attempt(TagError, () => applyTagCommand(journal, command));
    // The groups go along with a refusal as well, so the page can redraw its lists either way.
    return { ...outcome, groups: listTagGroups(journal) };
  });

  handle(IPC_CHANNELS.tagUsage, (target) => {
    // The tag is tried first: a target with both ids gives the tag's usage. One with neither falls
    // through to the error.
    if (isRecord(target)) {
      if (isWholeNumber(target.tagId)) return tagUsage(journal, target.tagId);
      if (isWholeNumber(target.groupId)) return groupUsage(journal, target.groupId);
    }
    throw new Error('Invalid tag usage request');
  });

  handle(IPC_CHANNELS.setTradeTag, (change) => {
    if (!isTradeTagChange(change)) throw new Error('Invalid trade tag change');
    const outcome = attempt(TagError, () => setTradeTag(journal, change));
    return outcome.ok ? { ok: true, trade: getTrade(journal, change.tradeId) } : outcome;
  });

  handle(IPC_CHANNELS.listDeletedTagItems, () => listDeletedTagItems(journal));

  handle(IPC_CHANNELS.restoreTagItems, (selection) => {
    if (!isTagItemSelection(selection)) throw new Error('Invalid selection');
    const outcome = attempt(TagError, () => restoreTagItems(journal, selection));
    // The advice is put behind the store's own message, so that message has to be a full sentence.
    return outcome.ok
      ? outcome
      : { ok: false, message: `${outcome.message} Rename the one in use, then restore this one.` };
  });

  handle(IPC_CHANNELS.purgeTagItems, (selection) => {
    if (!isTagItemSelection(selection)) throw new Error('Invalid selection');
    // Not wrapped in attempt, so a TagError here would fail the request like any other error.
    purgeTagItems(journal, selection);
  });
}
