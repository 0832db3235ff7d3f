/*
 * Tests the rules for hidden columns, with 'postExit' as the optional one. The shown helper turns
 * a hidden list into the ids in view.
 */
import { expect, it } from 'vitest';
import { isColumnHidden, showAllColumns, toggleHiddenColumn } from './hiddenColumns';

const ids = ['date', 'symbol', 'postExit'];
const shown = (hidden: string[]) => ids.filter((id) => !isColumnHidden(hidden, id));

it('hides an optional column until it is asked for', () => {
  expect(shown([])).toEqual(['date', 'symbol']);
  expect(shown(showAllColumns())).toEqual(ids);
  expect(shown(toggleHiddenColumn([], 'postExit', ids))).toEqual(ids);
  // Hiding it again removes the "+" entry and leaves no plain 'postExit' behind.
  expect(toggleHiddenColumn(['+postExit'], 'postExit', ids)).toEqual([]);
});

it('keeps the last column in view', () => {
  const onlyDate = toggleHiddenColumn([], 'symbol', ids);
  expect(shown(onlyDate)).toEqual(['date']);
  expect(toggleHiddenColumn(onlyDate, 'date', ids)).toEqual(onlyDate);
  // An id outside the list changes nothing, so no stray entry is saved.
  expect(toggleHiddenColumn(onlyDate, 'gone', ids)).toEqual(onlyDate);
});
