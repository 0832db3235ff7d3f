/*
 * Turns the counts of a journal summary into sentences, leaving out those whose count is zero. The
 * gaps filled in trades that are already there become one list inside the sentence about those
 * trades. Part of that list comes from filledWords, which is exported and takes only the gap
 * counts.
 */
import type { FilledGaps, JournalJsonSummary } from '../../../shared/settings/media';
import { plural, tradeCount } from '../../../shared/values/format';

/** What an import of another journal would do with its trades, the most important first. */
export function journalJsonLines(summary: JournalJsonSummary): string[] {
  const { newTrades, existing, stops, targets, deleted, skipped, partial } = summary;
  // Stops and targets are named together as soon as either is above zero: 0 and 1 give "0 stops, 1
  // target".
  const prices = stops + targets > 0 ? [plural(stops, 'stop'), plural(targets, 'target')] : [];
  const gaps = [...prices, ...filledWords(summary)].join(', ');
  const filled = gaps === '' ? 'Nothing of theirs is missing.' : `Only what's missing is filled in: ${gaps}.`;
  // Each text is paired with the count that decides whether it shows. New trades have a fixed 1
  // instead, so that "0 new trades" is still told.
  const lines: [number, string][] = [
    [1, `${plural(newTrades, 'new trade')} will be added, with their exits, stop and target.`],
    [
      existing,
      `${plural(existing, 'trade is', 'trades are')} already in your journal and keep everything they have. ${filled}`,
    ],
    [deleted, `${plural(deleted, 'trade was', 'trades were')} deleted by you and stay out.`],
    [skipped, `${plural(skipped, 'missed or open trade is', 'missed or open trades are')} left out.`],
    [
      partial,
      `${plural(partial, 'trade has', 'trades have')} fewer contracts out than in, in the other journal. ` +
        `${partial === 1 ? 'It comes' : 'They come'} across at the contracts that exited, with the same P&L.`,
    ],
  ];
  return lines.filter(([count]) => count > 0).map(([, text]) => text);
}

/** What trades already in the journal get beside their stops and targets. */
export function filledWords({ commissions, notes, bookmarks, strategies }: FilledGaps): string[] {
  // A count of zero leaves false in the list, which the filter takes out, so joining the rest
  // leaves no stray commas.
  return [
    notes > 0 && plural(notes, 'note'),
    bookmarks > 0 && plural(bookmarks, 'bookmark'),
    strategies > 0 && `strategies for ${tradeCount(strategies)}`,
    commissions > 0 && `commissions for ${tradeCount(commissions)}`,
  ].filter((words) => words !== false);
}
