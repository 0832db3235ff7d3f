import type { ChartPick } from './EChart';

/** For `onPick` of a chart with a point or bar for each item: hands over the clicked one, and ignores a click beside them. */
export function pickFrom<Item>(items: readonly Item[], open: (item: Item, index: number) => void) {
  return ({ dataIndex }: ChartPick): void => {
    const item = items[dataIndex];
    if (item !== undefined) open(item, dataIndex);
  };
}
