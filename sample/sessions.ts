/*
 * Writes the daily and weekly side of the sample journal from trades that already exist. It first
 * sums the net result of each entry day, and the sign of that sum then decides which notes are
 * picked and how often checklist items are ticked. The weeks are taken from the same days, so a
 * week without trades gets no note. All chances are drawn from the sample's one random function,
 * so an added draw shifts those after it.
 */
import { saveSessionNotes, setSessionTag } from '../main/store/sessionRecords';
import { listTagGroups } from '../main/store/tags/tagLists';
import { saveWeeklyNote } from '../main/store/weeklyNotes';
import { weekKeyOf } from '../shared/time/weeks';
import { netPnl } from '../shared/trades/risk';
import { pick, type Sample } from './sample';

const PLANS = [
  'Gap up into last week’s high. Long above the overnight high only, two trades at most before ten.',
  'Inside day yesterday. Expecting a range until the afternoon; fade the edges with half size.',
  'News at 8:30, nothing before 9:45. Levels: overnight low, yesterday’s close, the weekly open.',
  'Strong close yesterday. Pullbacks to VWAP are for buying until one fails.',
] as const;
const GOOD = [
  'Waited for the retest at the opening high and got paid for it.',
  'Followed the plan and stopped when it was done.',
  'Slow start, one good trade, screen off by noon.',
] as const;
const BAD = [
  'Traded the middle of the range again. Stopped at the loss limit, which is the good part.',
  'Two early entries. The levels were right, I was not patient.',
  'Nothing worked and I knew it after the second trade.',
] as const;
const WEEKS = [
  'Best results again before eleven. Next week: no entry after lunch unless the trend is clear.',
  'Size was steady all week and so was I. Keep the two-trade limit on range days.',
  'Gave back Tuesday’s gain with one stubborn idea. Write the exit down before the entry.',
] as const;

/** A record of most trading days, and a note at the end of most weeks. */
export function addSessions({ journal, trades, random }: Sample): void {
  const results = new Map<string, number>();
  for (const trade of trades) {
    // The date part of the entry time: a trade that is closed on a later day still counts for the
    // day it was opened.
    const day = trade.entryTime.slice(0, 10);
    results.set(day, (results.get(day) ?? 0) + netPnl(trade));
  }
  const groups = listTagGroups(journal);
  const bias = groups.find(({ kind }) => kind === 'bias')?.tags ?? [];
  // Events are kept apart because they are ticked by another rule: one of them on about a tenth of
  // the days, while each item here has its own draw.
  const lists = groups.filter(({ kind, name }) => kind === 'session' && name !== 'Events').flatMap(({ tags }) => tags);
  const events = groups.find(({ kind, name }) => kind === 'session' && name === 'Events')?.tags ?? [];

  for (const [day, net] of results) {
    // An empty list yields no id, and then nothing is ticked.
    const tick = (tagId: number | undefined) => {
      if (tagId !== undefined) setSessionTag(journal, { day, tagId, selected: true, score: null });
    };
    if (random() < 0.72) {
      saveSessionNotes(journal, day, `${pick(PLANS, random)}\n\n${pick(net > 0 ? GOOD : BAD, random)}`);
    }
    // The power favours the front of the list: of four tags, a draw of 0.5 becomes 0.35 and picks
    // the second, not the third.
    if (random() < 0.85) tick(bias[Math.floor(random() ** 1.5 * bias.length)]?.id);
    for (const { id } of lists) if (random() < (net > 0 ? 0.85 : 0.6)) tick(id);
    if (random() < 0.1) tick(events[Math.floor(random() * events.length)]?.id);
  }
  // The set leaves one entry per week, so a week has a single chance of a note however many days
  // were traded.
  for (const week of new Set([...results.keys()].map((day) => weekKeyOf(day, 'monday')))) {
    if (random() < 0.8) saveWeeklyNote(journal, week, pick(WEEKS, random));
  }
}
