import { TradesWindow, type TradesWindowProps } from './TradesWindow';

export type DayTradesDialogProps = TradesWindowProps & {
  /** The place, from 1, among the groups that can be stepped through. */
  step?: { position: number; count: number };
};

/** The trades of a day, or behind a figure, over the page. */
export function DayTradesDialog({ step: _, ...props }: DayTradesDialogProps) {
  return <TradesWindow {...props} />;
}
