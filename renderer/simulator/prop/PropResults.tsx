/*
 * Compares the trader's own record with a simulated projection under a prop firm's rules, and
 * charts the risk sweep, days to pass and losing streaks. usePropFigures turns the trades and
 * settings into these figures; the projection and the sweep arrive as answers that may be pending
 * or failed. Until both a record and a projection exist, one card with the reason stands in for
 * everything. The unit picked in the sweep goes back up as a settings change, and a risk picked
 * there goes to onUseRisk.
 */
import { TriangleAlert } from 'lucide-react';
import { useMemo } from 'react';
import { contractsAt } from '../../../shared/simulator/campaign/contractsAt';
import { RUNS } from '../../../shared/simulator/campaign/project';
import { type PropRow, propRows } from '../../../shared/simulator/campaign/propRows';
import type { SimPropSettings } from '../../../shared/simulator/settings/simPropSettings';
import { formatNumber, formatPercent } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { classNames } from '../../kit/styles/classNames';
import box from '../Box.module.css';
import { type CompareRow, CompareTable, noProjectionText } from '../CompareTable';
import { PassDaysCard } from './PassDaysCard';
import styles from './PropCharts.module.css';
import { StreaksCard } from './StreaksCard';
import { SweepCard } from './SweepCard';
import { type PropTrades, usePropFigures } from './usePropFigures';

export type PropResultsProps = PropTrades & {
  /** Trades that the simulated days lack, since the sizing can't take them. */
  withoutRisk: number;
  settings: SimPropSettings;
  /**
   * Takes only the fields that change, such as { unit } from the sweep's switch.
   */
  onSettingsChange: (changes: Partial<SimPropSettings>) => void;
  /** Gives each simulated trade this risk. */
  onUseRisk: (risk: number) => void;
};

/**
 * What remains after the named props is the PropTrades part, passed on whole. It is a new object
 * on each render, so the memo below depends on trades.days and not on trades.
 */
export function PropResults({ withoutRisk, settings, onSettingsChange, onUseRisk, ...trades }: PropResultsProps) {
  const { programme, record, recordDays, projection, sweep } = usePropFigures(trades, settings);
  const { evaluation, costs, limits } = programme;
  const { maxContracts } = evaluation;
  // Has to stay above the early return, since React needs the same hooks in the same order on each
  // render. maxContracts may be null, for no limit, and the warning is then left out.
  const contracts = useMemo(() => contractsAt(trades.days, maxContracts), [trades.days, maxContracts]);

  // Taken from the latest answer without asking whether it is current, so an older summary still
  // fills the table while a newer one is pending. isCurrent and failed only choose the text of the
  // empty card.
  const summary = projection.latest?.answer;
  if (!record || !summary) {
    return (
      <div className={classNames('card', box.box)} data-guide="Prop firm results">
        <p className={box.empty}>
          {noProjectionText(projection.isCurrent, projection.failed, 'No trading days to replay with these settings.')}
        </p>
      </div>
    );
  }
  // The hint about fees shows only when all three add up to 0; a single fee is enough to hide it.
  // The contracts warning needs both a limit and a share of trades over it. The card for days to
  // pass is left out when no run passed, since it would have no bars, while the streaks are drawn
  // in either case.
  return (
    <>
      <div className={classNames('card', box.box)} data-guide="Prop firm results">
        <CompareTable
          recordNote={`Your ${formatNumber(recordDays)} trading days in order, once (your record)`}
          projectionNote={`${formatNumber(RUNS)} runs of up to ${formatNumber(limits.maxTotalDays)} days (a projection)`}
          withoutRisk={withoutRisk}
          rows={propRows(record, summary).map(withTones)}
        />
        {costs.evaluationFee + costs.activationFee + costs.fundedMonthlyFee === 0 && (
          <p className="small">Enter the fees in the rules to see costs, ROI and ROC.</p>
        )}
        {maxContracts !== null && contracts.over > 0 && (
          <p className={classNames('small', styles.warning)}>
            <TriangleAlert aria-hidden />
            <span>
              At the simulator’s size your median trade is {contracts.median} full-size{' '}
              {contracts.median === 1 ? 'contract' : 'contracts'}; {formatPercent(contracts.over)} of trades would be
              over the {maxContracts} allowed (taken at the limit).
            </span>
          </p>
        )}
        <p className="small muted">
          As traded is what your own trades would have done, in order, under these rules: history, not a forecast.
          Simulated replays the simulator’s trades (its rules and sizing) in random order, a day keeping its trades: an
          estimate with its range, not a promise. The threshold, the daily loss limit and the payout rules follow your
          prop reports; open losses come from MAE. Funded tiers and news rules aren’t modelled; the firm’s own rules are
          the ones that count.
        </p>
      </div>
      <div className={styles.charts}>
        <SweepCard
          sweep={sweep}
          unit={settings.unit}
          onUnitChange={(unit) => onSettingsChange({ unit })}
          onUseRisk={onUseRisk}
        />
        {summary.passDays.length > 0 && <PassDaysCard days={summary.passDays} runs={summary.runs} />}
        <StreaksCard streaks={summary.losingStreaks} runs={summary.runs} ownLongest={record.longestLosingStreak} />
      </div>
    </>
  );
}

/**
 * Swaps a row's tones for the class names that the table takes, one for each column, so the record
 * can be styled as a gain beside a projection styled as a loss. A row without tones passes through
 * with neither class.
 */
function withTones({ tones, ...row }: PropRow): CompareRow {
  return tones ? { ...row, recordTone: pnlClass(tones.record), projectionTone: pnlClass(tones.projection) } : row;
}
