/*
 * Runs the guide's long example note through the shared note parsers, so that a change to either
 * side that breaks their agreement fails here.
 */
import { expect, it } from 'vitest';
import { noteLead, parseNoteTags, parseNoteValues } from '../../../shared/trades/noteTags';
import { LONG_NOTE, LONG_STOP } from './noteTagsExamples';

it('teaches a note that the journal reads as the guide says', () => {
  expect(noteLead(LONG_NOTE)).toBe(LONG_STOP);
  // The item keeps its whole name, "Patience 4", and the score 4 is read beside it.
  expect(parseNoteTags(LONG_NOTE).map(({ list, item, scored }) => [list, item, scored?.score])).toEqual([
    ['Strategy', 'Opening range', undefined],
    ['Review', 'Held to plan', undefined],
    ['Review', 'Patience 4', 4],
  ]);
  expect(parseNoteValues(LONG_NOTE)).toEqual([
    { name: 'RSI', value: 63.4 },
    { name: 'ATR', value: 121.25 },
  ]);
});
