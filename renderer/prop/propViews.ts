/*
 * Lists the ways to lay out the prop accounts and checks unknown values against that same list. A
 * view added to the type but not to the list would be turned down by isPropView.
 */
import type { SegmentedOption } from '../kit/choices/Segmented';

export type PropView = 'list' | 'split' | 'tiles' | 'boxes';

export const PROP_VIEWS: readonly SegmentedOption<PropView>[] = [
  { value: 'list', label: 'List', title: 'One row per account; click a row to open its report in a window' },
  { value: 'split', label: 'Side panel', title: "The list with the chosen account's report beside it" },
  { value: 'tiles', label: 'Tiles', title: 'Small tiles; click one to open its report in a window' },
  { value: 'boxes', label: 'Boxes', title: 'A box per account that opens for its chart and details' },
];

export function isPropView(value: unknown): value is PropView {
  return PROP_VIEWS.some((view) => view.value === value);
}
