import type { StoredTrade } from '../../shared/trades/trade';
import { plural } from '../../shared/values/format';
import { classNames } from '../kit/styles/classNames';
import box from './Box.module.css';
import { SimEquityChart, type SimEquityChartProps } from './equity/SimEquityChart';
import styles from './Simulator.module.css';

export const EQUITY_ID = 'sim-equity';

type EquityPartProps = Omit<SimEquityChartProps, 'label' | 'simulatedName' | 'groupReasons'> & {
  groupReasons: ReadonlyMap<StoredTrade, string>;
};

export function EquityPart(props: EquityPartProps) {
  const { skipped, taken } = props.simulated;
  return (
    <section
      id={EQUITY_ID}
      aria-label="Equity curve"
      data-find="sim:equity"
      data-guide="Equity curve"
      data-guide-group="Simulation"
      className={classNames('card', box.box, styles.curve)}
    >
      <h2>Equity curve</h2>
      <p className="small muted">
        Your balance as traded (dashed) and under these rules, trade by trade. Click a trade or day to list its trades
        as traded and simulated; click a figure above to point it out here.
        {skipped.byRules > 0 && ` The day rules skipped ${plural(skipped.byRules, 'trade')}.`}
      </p>
      {taken.length > 0 ? (
        <div className={styles.chart}>
          <SimEquityChart {...props} label="Balance as traded and simulated" />
        </div>
      ) : (
        <p className={box.empty}>No trades left under these rules.</p>
      )}
    </section>
  );
}
