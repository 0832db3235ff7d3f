/*
 * Pairs each layout with the words of its choice, and checks unknown values against that same
 * list, so a new option passes the check by itself.
 */
import type { SegmentedOption } from '../../kit/choices/Segmented';

export type ShotLayout = 'tiles' | 'full';

export const SHOT_LAYOUTS: readonly SegmentedOption<ShotLayout>[] = [
  { value: 'tiles', label: 'Tiles', title: 'Two to a row, with the time each was taken' },
  { value: 'full', label: 'Full width', title: 'One to a row, as large as the panel allows' },
];

export function isShotLayout(value: unknown): value is ShotLayout {
  return SHOT_LAYOUTS.some((layout) => layout.value === value);
}
