/*
 * Turns a goal's pace into six tiles of figures. tilesOf does all the counting and wording, and
 * the component only draws the list, with a dash for what can't be told yet. Win rate and averages
 * are counted from the trades that the pace carries, valued in the goal's own way.
 */
import { useMemo } from 'react';
import type { GoalPace } from '../../../shared/goals/goalPace';
import type { Goal } from '../../../shared/goals/goals';
import { goalMoney, signedMoney } from '../../../shared/goals/goalTexts';
import { goalValue } from '../../../shared/goals/goalTrades';
import { performanceStats } from '../../../shared/stats/performanceStats';
import type { RMode } from '../../../shared/trades/risk';
import { formatPercent, formatRatio, plural, tradeCount } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { useResultUnit } from '../../journal/resultUnit';
import { classNames } from '../../kit/styles/classNames';
import styles from './FigureTiles.module.css';

type FigureTilesProps = { goal: Goal; pace: GoalPace };
/**
 * A null value is drawn as a dash. The label is also the React key, so no two tiles may share one.
 */
type Tile = { label: string; value: string | null; note: string; tone?: string };

/** What is left to do, and how the trades so far did. */
export function FigureTiles({ goal, pace }: FigureTilesProps) {
  const { rMode } = useResultUnit();
  // The R mode is among the inputs because it can change what a trade is worth to the goal.
  const tiles = useMemo(() => tilesOf(goal, pace, rMode), [goal, pace, rMode]);
  return (
    <dl className={styles.tiles}>
      {tiles.map(({ label, value, note, tone }) => (
        <div key={label}>
          <dt>{label}</dt>
          <dd className={classNames(tone, value === null && 'none')}>{value ?? '—'}</dd>
          <dd className="small muted">{note}</dd>
        </div>
      ))}
    </dl>
  );
}

function tilesOf(goal: Goal, pace: GoalPace, rMode: RMode): Tile[] {
  const value = goalValue(goal, rMode);
  // The trades are measured by the goal's own value, not by the default of performanceStats. One
  // without a value counts as 0 and isn't dropped here.
  const stats = performanceStats(pace.trades, (trade) => value(trade) ?? 0);
  const { winRate, winners, averageWinner, averageLoser } = stats;
  const { neededPerDay, neededAtStart } = pace;
  const money = (amount: number) => goalMoney(goal, amount);
  // For the two averages in a note, where one side may be missing while the other has a figure.
  const orNone = (amount: number | null) => (amount === null ? '—' : money(amount));
  // The ratio needs both sides, and `!averageLoser` rules out null as well as a zero that would be
  // divided by. An average win of 300 and an average loss of -150 give 300 / 150 = 2. With wins
  // alone the value is a dash, but the note still names the average win, with a dash for the loss.
  return [
    { label: 'Remaining', value: money(pace.remaining), note: 'to reach the goal' },
    { label: 'Days left', value: `${pace.daysLeft}`, note: plural(pace.tradingDaysLeft, 'trading day') },
    {
      label: 'Needed / day',
      value: neededPerDay === null ? null : money(neededPerDay),
      note: neededAtStart === null ? 'per trading day' : `was ${money(neededAtStart)} at the start`,
    },
    {
      label: 'Win rate',
      value: winRate === null ? null : formatPercent(winRate),
      note: `${tradeCount(stats.trades)} · ${plural(winners, 'win')}`,
    },
    {
      label: 'Avg win / loss',
      value: averageWinner === null || !averageLoser ? null : formatRatio(averageWinner / Math.abs(averageLoser)),
      note:
        averageWinner === null && averageLoser === null
          ? 'no wins or losses yet'
          : `${orNone(averageWinner)} / ${orNone(averageLoser)}`,
    },
    {
      label: 'Projected',
      value: signedMoney(goal, pace.projected),
      note: 'at the current rate',
      tone: pnlClass(pace.projected),
    },
  ];
}
