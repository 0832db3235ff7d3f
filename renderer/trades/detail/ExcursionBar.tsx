/*
 * Draws the span from a trade's worst to its best open result, split at zero into a risk and a
 * reward part, with a dot at the exit.
 */
import { formatCurrency, formatPercent } from '../../../shared/values/format';
import { PathBar } from './PathBar';
import { heatPath } from './pricePath';

type ExcursionBarProps = { mae: number; mfe: number; result: number };

/** Where the trade ended between its worst and its best moment. */
export function ExcursionBar({ mae, mfe, result }: ExcursionBarProps) {
  const path = heatPath(mae, mfe, result);
  // Without a path there is nothing to place, so the whole bar is left out.
  if (!path) return null;
  const title = `Exit ${formatCurrency(result)}`;
  return (
    <PathBar
      label="Heat and room while the trade was open"
      risk={{ from: 0, to: path.zero }}
      reward={{ from: path.zero, to: 100 }}
      exit={{ at: path.exit, title }}
      isGain={result >= 0}
    >
      <span>
        {title}
        {path.kept !== null && ` · kept ${formatPercent(path.kept)} of the best`}
      </span>
    </PathBar>
  );
}
