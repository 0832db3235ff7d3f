/*
 * Fills the journal's bin by deleting things from a journal that already has its trades,
 * screenshots, sessions and tags. What is only there to be thrown away is added first and then
 * deleted, so most of the sample stays as it was. The deletions that take a time share one fixed
 * moment.
 */
import { deleteAccount, renameAccount, setAccountProp } from '../main/store/accounts/accounts';
import type { Journal } from '../main/store/database';
import { binScreenshot, listScreenshots } from '../main/store/screenshots';
import { deleteSession } from '../main/store/sessionRecords';
import { addTag, applyTagCommand } from '../main/store/tags/tagCommands';
import { listTagGroups } from '../main/store/tags/tagLists';
import { deleteTrades } from '../main/store/trades/deletedTrades';
import { saveTrades } from '../main/store/trades/saveTrades';
import { listTrades } from '../main/store/trades/trades';
import { TIDEWATER } from './accounts';
import type { Sample } from './sample';

const TRIED = 'Sim2';
const BROKEN = 'TW-25K-0412';
const DELETED_AT = new Date('2026-06-08T21:14:00Z');

/**
 * What the trader threw away: a broken evaluation, whose report is kept, an account tried for a day, trades taken twice, a
 * picture, a session and a strategy.
 */
export function addDeleted({ journal, trades }: Sample): void {
  // Only a trade with at least two pictures will do, so that one is left after the second goes to
  // the bin.
  const [pictured] = trades.filter(({ id }) => listScreenshots(journal, { tradeId: id }).length > 1);
  const [, second] = pictured ? listScreenshots(journal, { tradeId: pictured.id }) : [];
  if (second) binScreenshot(journal, second.id, DELETED_AT);

  // Copies of the last seven trades, changed in seconds and quantity to differ from their
  // originals. The first three go to the tried account, the other four stay in their own.
  const again = trades.slice(-7).map((trade, index) => ({
    ...trade,
    account: index < 3 ? TRIED : trade.account,
    entryTime: trade.entryTime.replace(/\d\d$/, '59'),
    quantity: trade.quantity + 1,
  }));
  // Taken before saving, since the new trades are found as those whose ids weren't there yet.
  const known = new Set(trades.map(({ id }) => id));
  saveTrades(journal, again, 'TradesList.txt');
  const added = listTrades(journal).filter(({ id }) => !known.has(id));
  deleteAccount(journal, TRIED, DELETED_AT);
  // The tried account's trades are left out here, as their account has just been deleted.
  const left = added.filter(({ account }) => account !== TRIED).map(({ id }) => id);
  deleteTrades(journal, left, DELETED_AT);

  // Comes after the new trades are listed, or its copies would be among those deleted above.
  addBrokenEvaluation(journal, trades);

  // Compared as text, where '2026-02-02' is greater than '2026-02', so the first match is from
  // February 2026 or later.
  const day = trades.find(({ entryTime }) => entryTime > '2026-02')?.entryTime.slice(0, 10);
  if (day) deleteSession(journal, day, DELETED_AT);
  const strategies = listTagGroups(journal).find(({ kind }) => kind === 'strategy');
  if (strategies) {
    // The strategy is added just for this, so no trade loses a tag.
    applyTagCommand(journal, { type: 'deleteTag', tagId: addTag(journal, strategies.id, 'Gap fill') });
  }
}

/** Taken beside the trades of a bad month. */
function addBrokenEvaluation(journal: Journal, trades: Sample['trades']): void {
  const copied = trades.filter(({ entryTime }) => entryTime.startsWith('2025-10'));
  saveTrades(
    journal,
    copied.map((trade) => ({ ...trade, account: BROKEN, isSim: false })),
    'TradesList.txt',
  );
  renameAccount(journal, BROKEN, 'Tidewater 25K, the second try after October’s reset, copied trade for trade');
  setAccountProp(journal, BROKEN, TIDEWATER);
  // Last, once the account has its trades, name and rules.
  deleteAccount(journal, BROKEN, DELETED_AT);
}
