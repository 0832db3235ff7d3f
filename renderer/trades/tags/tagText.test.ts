/*
 * Checks which items of a list are offered and how chosen items are written as text. The cases
 * share one checklist, whose order, gauge and retired flags decide the expected results.
 */
import { expect, it } from 'vitest';
import type { Tag, TagGroup } from '../../../shared/trades/tags';
import { categoryNames, tagNames, visibleItems } from './tagText';

const patience = tag(1, 'Patience', { gaugeMax: 5 });
const onPlan = tag(2, 'On plan', { retired: true });
const late = tag(3, 'Late', { retired: true });
const review: TagGroup = {
  id: 1,
  kind: 'checklist',
  name: 'Review',
  singleChoice: false,
  tags: [patience, onPlan, late],
};

it('writes a checklist in its own order, gauges with their score', () => {
  // The record holds 2 before 1, yet Patience comes first because the text follows the group's
  // order. On plan is named although it is retired.
  const both = [
    { tagId: 2, score: null },
    { tagId: 1, score: 4 },
  ];
  expect(categoryNames({ tags: both }, review)).toBe('Patience 4/5, On plan');
  // It became a gauge after it was put on the trade.
  expect(categoryNames({ tags: [{ tagId: 1, score: null }] }, review)).toBe('Patience /5');
});

it('offers a retired item only where it is already in use', () => {
  // Item 2 is retired and not in the set, so it drops out; Patience needs no place in the set.
  expect(visibleItems(review, new Set([3]))).toEqual([patience, late]);
});

it('names the items of every list of a kind', () => {
  const strategies: TagGroup = { ...review, kind: 'strategy', tags: [tag(8, 'Fade')] };
  const more: TagGroup = { ...strategies, id: 3, tags: [tag(9, 'Breakout')] };
  // Item 1 is chosen too, but its group is a checklist. The order comes from the groups, not from
  // the set.
  expect(tagNames([review, strategies, more], 'strategy', new Set([9, 8, 1]))).toBe('Fade, Breakout');
});

function tag(id: number, name: string, more: Partial<Tag> = {}): Tag {
  return { id, groupId: 1, name, gaugeMax: null, lowerIsBetter: false, retired: false, ...more };
}
