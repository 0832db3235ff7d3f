/*
 * Turns a goal's status into a badge, with text and tone looked up in one table. The single
 * exception is a goal without counted days whose progress says `withoutRisk`, which gets a text of
 * its own.
 */
import type { GoalProgress, GoalStatus } from '../../shared/goals/goalStatus';

/**
 * Typed by `GoalStatus`, so a status added there doesn't compile until it has an entry here. The
 * tone is also the badge's class name.
 */
const STATUS: Record<GoalStatus, { label: string; tone: 'gain' | 'warn' | 'fall' }> = {
  reached: { label: 'Reached', tone: 'gain' },
  onTrack: { label: 'On track', tone: 'gain' },
  atRisk: { label: 'At risk', tone: 'warn' },
  behind: { label: 'Behind', tone: 'fall' },
  broken: { label: 'Breached', tone: 'fall' },
  noDays: { label: 'No trades yet', tone: 'warn' },
  notStarted: { label: 'Not started', tone: 'warn' },
};

/** How a goal stands, in a word. */
export function StatusBadge({ progress: { status, withoutRisk } }: { progress: GoalProgress }) {
  const { label, tone } = STATUS[status];
  // Only the words change in the exception; the tone stays 'warn'.
  return <span className={`badge ${tone}`}>{status === 'noDays' && withoutRisk ? 'None counted yet' : label}</span>;
}
