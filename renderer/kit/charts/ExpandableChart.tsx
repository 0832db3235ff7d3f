import type { ReactNode } from 'react';
import { ChartFrameContext } from './chartFrame';

type ExpandableChartProps = { onExpand: () => void; children: ReactNode };

/** A chart in its page, with a button in its `ChartBox` that opens it large. */
export function ExpandableChart({ onExpand, children }: ExpandableChartProps) {
  return <ChartFrameContext value={{ large: false, onExpand }}>{children}</ChartFrameContext>;
}
