import { stepTrade } from './detail/stepTrade';

/** How a detail panel moves through the list that its trade was opened from. */
export function detailSteps(order: readonly number[], id: number, open: (id: number | null) => void) {
  const stepBy = (step: -1 | 1) => {
    const next = stepTrade(order, id, step);
    return next === undefined ? undefined : () => open(next);
  };
  return {
    position: order.indexOf(id) + 1,
    count: order.length,
    onPrevious: stepBy(-1),
    onNext: stepBy(1),
    onClose: () => open(null),
  };
}
