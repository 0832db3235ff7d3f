/*
 * Compares how far open trades went against and in favour of the trader, for winners and losers,
 * and sums up how good the exits were. It reads nothing but the dollar stats from its props, so
 * the page's unit has no part in it. The four averages are set against one shared width for the
 * bars, and the remaining figures go into cells that each carry their own explanation. A figure
 * that is null becomes a dash or an empty bar instead of a zero result.
 */
import { memo, type ReactNode } from 'react';
import { formatCurrency, formatNumber, formatPercent } from '../../../shared/values/format';
import { dashKey } from '../../journal/dashKey';
import { Hint } from '../../journal/figures/Hint';
import { NEEDS_PRICES } from '../../journal/needsPrices';
import { classNames } from '../../kit/styles/classNames';
import styles from './ExecutionCard.module.css';
import { OverviewCard } from './OverviewCard';
import type { OverviewProps } from './overviewProps';
import { Toned } from './Toned';

/**
 * Serves twice, as the tooltip of the whole badge and as the text of its hint mark, so that both
 * say the same.
 */
const EFFICIENCY = 'On winning trades: gross P&L ÷ MFE, averaged. How much of the best open profit you kept.';
const HEAT_ROOM = 'Average worst (heat, MAE) and best (room, MFE) open result while trades were open';
/**
 * When postExitTrades is 0, the cell adds NEEDS_PRICES after this text, which is why it has to end
 * as a full sentence.
 */
const NEAR_PEAK =
  'Trades whose last exit left at most 10% of the whole move on the table (stopped-out trades left out).';
const POST_EXIT =
  'After each exit, how much further price went your way beyond your average exit, averaged. This is the best moment of that time, not what holding on would have made.';
const TICKS = 'Average ticks gained per contract on winners, and lost on losers.';

/** How trades were handled while open, and how well they were left: in dollars and ticks, whatever the page's unit. */
export const ExecutionCard = memo(function ExecutionCard({ inDollars: { stats } }: OverviewProps) {
  const { openLoss, openProfit, exitEfficiency, exitsNearPeak, postExitTrades, postExitDollars } = stats;
  // Each entry is one row: its label is also the React key, so labels have to differ.
  const groups = [
    { label: 'Winners', heat: openLoss.winners, room: openProfit.winners },
    { label: 'Losers', heat: openLoss.losers, room: openProfit.losers },
  ];
  // One scale for all four bars, so their lengths can be compared across both rows. Heat is taken
  // without its sign, because a width can't be negative. The 1 keeps the division below from being
  // by 0 when the averages are null or 0.
  const widest = Math.max(1, ...groups.flatMap(({ heat, room }) => [Math.abs(heat ?? 0), room ?? 0]));
  // With heats of -50 and -200 and rooms of 400 and 100, the widest is 400 and the bars are 12.5%,
  // 50%, 100% and 25% wide. A null amount gives a width of 0%.
  const share = (amount: number | null) => ({ width: `${(Math.abs(amount ?? 0) / widest) * 100}%` });

  // The badge gets its gain tone whenever an exit efficiency exists, whatever its size; with null
  // it stays plain and reads as a dash.
  return (
    <OverviewCard
      label="Trade execution"
      title="Trade execution"
      find="Trade management"
      end={
        <span
          className={classNames('badge', exitEfficiency !== null && 'gain')}
          title={EFFICIENCY}
          data-find={dashKey('Exit efficiency')}
        >
          {exitEfficiency === null ? '—' : formatPercent(exitEfficiency)} exit efficiency
          <Hint text={EFFICIENCY} />
        </span>
      }
    >
      <div className={styles.heatRoom} title={HEAT_ROOM}>
        <Hint text={HEAT_ROOM} />
        <div className="muted small">
          <span />
          <span>Heat (MAE)</span>
          <span />
          <span>Room (MFE)</span>
        </div>
        {groups.map(({ label, heat, room }) => (
          <div key={label}>
            <span>{label}</span>
            <span className="number">
              <Toned value={heat} tone="fall" format={formatCurrency} />
            </span>
            <span className={styles.both}>
              <i className={styles.heat} style={share(heat)} />
              <i className={styles.room} style={share(room)} />
            </span>
            <span className="number">
              <Toned value={room} tone="gain" format={formatCurrency} />
            </span>
          </div>
        ))}
      </div>
      <dl className={styles.cells}>
        <Cell
          label="Exits near peak"
          hint={postExitTrades === 0 ? `${NEAR_PEAK} ${NEEDS_PRICES}` : NEAR_PEAK}
          value={exitsNearPeak === null ? '—' : formatPercent(exitsNearPeak)}
        />
        <Cell
          label="Avg post-exit MFE"
          hint={POST_EXIT}
          value={postExitDollars === null ? '—' : formatCurrency(postExitDollars)}
        />
        <Cell
          label="Avg ticks win / loss"
          hint={TICKS}
          value={
            <>
              <Toned value={stats.averageWinnerTicks} tone="gain" format={ticksText} />
              {' / '}
              <Toned value={stats.averageLoserTicks} tone="fall" format={ticksText} />
            </>
          }
        />
      </dl>
    </OverviewCard>
  );
});

/**
 * Renders a dt and dd pair, so it belongs directly inside a dl. The value is a node and not a
 * string because the ticks cell passes two toned numbers with a slash between them. The hint is
 * given both to the whole cell as a tooltip and to its hint mark.
 */
function Cell({ label, hint, value }: { label: string; hint: string; value: ReactNode }) {
  return (
    <div title={hint}>
      <dt className="muted">{label}</dt>
      <dd>
        <b className="number">{value}</b>
        <Hint text={hint} />
      </dd>
    </div>
  );
}

/**
 * Rounds to a tenth of a tick: -3.27 becomes -33 and then -3.3. For -0.04, Math.round gives -0,
 * which stays -0 when divided; adding 0 turns it into a plain 0.
 */
function ticksText(ticks: number): string {
  // A loss that rounds to nothing has no sign.
  return formatNumber(Math.round(ticks * 10) / 10 + 0);
}
