/*
 * Writes journal notes on a bit less than half of the trades and bookmarks some, with chances
 * drawn from the subject's own random function. The net result of a trade decides which texts it
 * may get and how likely a bookmark is.
 */
import { updateJournalFields } from '../main/store/trades/journalFields';
import { netPnl } from '../shared/trades/risk';
import { pick, type Sample } from './sample';

/**
 * The const assertion makes this a tuple, which tells pick that the list isn't empty.
 */
const WON = [
  'Reclaim of the London low, entry on the second touch. Held through the first pullback because volume stayed.',
  'Trend day up. Added nothing, moved nothing, let the target come.',
  'Swept the overnight low, then reclaimed the opening high on rising volume. Waited for the retest instead of chasing the first push.\n\nTook half at the overnight high as planned. The runner stalled two ticks under the target; out when the second push failed. Next time leave the target order in.',
  'Clean retest of the opening range. Could have been one contract larger.',
] as const;
const LOST = [
  'Bought the opening range high without a retest. Stopped in the same minute the tape turned.',
  'Right idea, ten minutes too early. The second touch worked without me.',
  'Third trade of a range day, and I had written “two at most” this morning.',
  'Moved the stop to breakeven too soon and then took the loss anyway on the next entry.',
] as const;

/** What the trader wrote on the trades, and the few that were bookmarked to look at again. */
export function addNotes({ journal, trades, random }: Sample): void {
  for (const trade of trades) {
    const net = netPnl(trade);
    // A trade that nets exactly 0 takes its text from LOST. pick draws a further number, so a
    // changed chance here shifts the draws of later trades.
    if (random() < 0.45) updateJournalFields(journal, trade.id, { journalNote: pick(net > 0 ? WON : LOST, random) });
    // A net of 400 is bookmarked three times in ten, one of 350 or less once in fifty.
    if (random() < (net > 350 ? 0.3 : 0.02)) updateJournalFields(journal, trade.id, { bookmarked: true });
  }
}
