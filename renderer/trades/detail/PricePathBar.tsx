/*
 * Places entry and exit on a line between stop and target. `pricePath` turns the prices into
 * places along the bar, which `PathBar` draws.
 */
import type { Direction } from '../../../shared/trades/trade';
import { formatR } from '../../../shared/values/format';
import { PathBar } from './PathBar';
import { pricePath } from './pricePath';

type PricePathBarProps = {
  direction: Direction;
  entry: number;
  exit: number;
  stop: number | null;
  target: number | null;
  price: (value: number) => string;
  resultR: number | null;
  plannedR: number | null;
};

/** Where the trade ended between its stop and its target. */
export function PricePathBar({ price, resultR, plannedR, ...prices }: PricePathBarProps) {
  // `prices` is what remains of the props, direction included, and goes to `pricePath` whole.
  const { entry, exit, stop, target } = prices;
  // One of the two is enough for a bar; the text under it then says which end is missing.
  if (stop === null && target === null) return null;
  const path = pricePath(prices);
  // A result of 1.5 with a plan of 2 reads as 1.5 R of 2 R planned; without both figures, or with
  // a plan of 0 or less, nothing is added.
  const ofPlan =
    resultR !== null && plannedR !== null && plannedR > 0
      ? ` · ${formatR(resultR)} of ${formatR(plannedR)} planned`
      : '';
  return (
    <PathBar
      label="Price path from stop to target"
      risk={path.risk}
      reward={path.reward}
      move={path.move}
      entry={{ at: path.entry, title: `Entry ${price(entry)}` }}
      exit={{ at: path.exit, title: `Exit ${price(exit)}` }}
      isGain={path.isWin}
    >
      <span>{stop === null ? 'No stop' : `Stop ${price(stop)}`}</span>
      <span>
        Exit {price(exit)}
        {ofPlan}
      </span>
      <span>{target === null ? 'No target' : `Target ${price(target)}`}</span>
    </PathBar>
  );
}
