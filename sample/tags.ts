/*
 * Gives the sample journal its lists of tags and then marks every trade with them. The lists are
 * shaped first, because the marking needs the ids that renaming and adding leave behind. Whether a
 * trade won shifts the odds of the checklist and the review, so the journal's statistics have
 * something to show.
 */
import { addTag, addTagGroup, applyTagCommand } from '../main/store/tags/tagCommands';
import { findTag, listTagGroups } from '../main/store/tags/tagLists';
import { tradeMarker } from '../main/store/tags/tagMarks';
import { valueSetter } from '../main/store/trades/tradeValues';
import { netPnl } from '../shared/trades/risk';
import type { Sample } from './sample';

const STRATEGIES = ['Trend pullback', 'Failed breakout', 'Opening range', 'VWAP reclaim'];
/** As long as a name may nearly be: it has to find its place wherever names stand. */
const LONG_ITEM = 'Waited five minutes after each news release, whatever the first candle promised';
/**
 * Running totals, one for each strategy: they get 30, 18, 28 and 24 percent. A draw of 0.5 is
 * first below 0.76 and picks 'Opening range'; the closing 1 catches every draw that is left.
 */
const SHARES = [0.3, 0.48, 0.76, 1];

/** The trader's strategies and checklists, what was ticked on each trade, and the values written down with it. */
export function addTags({ journal, trades, random }: Sample): void {
  // Read once, before any change: names and tags added or renamed below don't show up in it.
  const groups = listTagGroups(journal);
  const [strategies, pretrade, context] = ['Strategies', 'Pre-trade checklist', 'Context'].map((name) => {
    const group = groups.find((candidate) => candidate.name === name);
    if (!group) throw new Error(`No list called ${name}`);
    return group;
  });
  // A missing list has already thrown above; this check tells the compiler so.
  if (!strategies || !pretrade || !context) return;
  for (const { id, name } of groups) {
    if (name === 'Session' || name === 'Setup') applyTagCommand(journal, { type: 'deleteGroup', groupId: id });
  }
  const discipline = groups.find(({ name }) => name === 'Discipline');
  if (discipline) addTag(journal, discipline.id, LONG_ITEM);
  // Tags that are already in the list are renamed in place and keep their ids; new ones are added
  // only when the list is shorter than STRATEGIES.
  const strategyIds = STRATEGIES.map((name, index) => {
    const starter = strategies.tags[index];
    if (!starter) return addTag(journal, strategies.id, name);
    applyTagCommand(journal, { type: 'renameTag', tagId: starter.id, name });
    return starter.id;
  });
  const review = addTagGroup(journal, 'Review');
  for (const groupId of [context.id, review]) {
    applyTagCommand(journal, { type: 'setSingleChoice', groupId, singleChoice: true });
  }
  const [planned, moved, chased] = ['Held to plan', 'Moved stop', 'Chased entry'].map((name) =>
    addTag(journal, review, name),
  );
  if (!planned || !moved || !chased) return;
  const patience = addTag(journal, addTagGroup(journal, 'Mindset'), 'Patience');
  // The top of 5 matches the scores given below, which run from 1 to 5.
  applyTagCommand(journal, { type: 'setGauge', tagId: patience, gaugeMax: 5, lowerIsBetter: false });

  const mark = tradeMarker(journal);
  const setValue = valueSetter(journal);
  for (const trade of trades) {
    // Only the gauge passes a score; ordinary ticks store null.
    const tick = (tagId: number | undefined, score: number | null = null) => {
      if (tagId !== undefined) mark(trade.id, findTag(journal, tagId), true, score);
    };
    const won = netPnl(trade) > 0;
    const luck = random();
    if (random() < 0.94) tick(strategyIds[SHARES.findIndex((share) => luck < share)]);
    for (const { id } of pretrade.tags) if (random() < (won ? 0.92 : 0.7)) tick(id);
    if (random() < 0.8) tick(context.tags[random() < 0.6 ? 0 : 1]?.id);
    if (random() < 0.85) {
      // One draw decides both the review and the patience score, so they agree: held to plan goes
      // with 3 to 5, a moved stop or chased entry with 1 to 3.
      const disciplined = random() < (won ? 0.88 : 0.62);
      tick(disciplined ? planned : random() < 0.5 ? moved : chased);
      tick(patience, disciplined ? 3 + Math.floor(random() * 3) : 1 + Math.floor(random() * 3));
    }
    const range = { MNQ: 24, MES: 6, MGC: 4 }[trade.symbol] ?? 10;
    // The symbol's usual range times 0.7 to 1.6, to one decimal: for MNQ a draw of 0.5 gives 24 *
    // 1.15 = 27.6.
    if (random() < 0.9) setValue(trade.id, 'ATR', Math.round(range * (0.7 + random() * 0.9) * 10) / 10);
    if (random() < 0.6) setValue(trade.id, 'RVOL', Math.round((0.6 + random() * 1.6) * 100) / 100);
  }
}
