import { useMemo, useState } from 'react';
import { DEFAULT_BALANCE } from '../../shared/edge/plan/riskLimit';
import type { StoredTrade } from '../../shared/trades/trade';
import { usualRisk } from '../../shared/trades/usualRisk';
import { useResultUnit } from '../journal/resultUnit';
import { useDimensions } from '../journal/useDimensions';
import { scrollMotion } from '../kit/display/lessMotion';
import { isBoolean, usePersistentState } from '../kit/preferences/preferences';
import { ScrollGuide } from '../kit/scrollGuide/ScrollGuide';
import { classNames } from '../kit/styles/classNames';
import { EQUITY_ID, EquityPart } from './EquityPart';
import type { EquityMark } from './equity/equityOption';
import { Projections } from './Projections';
import { RulesRail } from './rail/RulesRail';
import { showPropRules } from './rail/showPropRules';
import { ResultFigures } from './results/ResultFigures';
import styles from './Simulator.module.css';
import { useSimTradesWindow } from './simTrades/useSimTradesWindow';
import { useSettled } from './useSettled';
import { useSimulation } from './useSimulation';
import { useSimulatorSettings } from './useSimulatorSettings';

type SimulatorViewProps = {
  trades: readonly StoredTrade[];
  /** What the accounts of the trades began with; null when the trader hasn't said it. */
  accountBalance: number | null;
  /** What the running prop account of the trades can still lose; null where they aren't those of one. */
  room: number | null;
};

export function SimulatorView({ trades, accountBalance, room }: SimulatorViewProps) {
  const { unit, rMode } = useResultUnit();
  const [settings, change] = useSimulatorSettings();
  const [isRailShown, showRail] = usePersistentState('ui.simRail', true, isBoolean);
  const [mark, setMark] = useState<EquityMark | null>(null);
  const [results, setResults] = useState<HTMLElement | null>(null);

  const dimensions = useDimensions(trades);
  const rules = useSettled(settings);
  const usualBalance = accountBalance ?? DEFAULT_BALANCE;
  const start = rules.startBalance ?? usualBalance;
  const risk = useMemo(() => usualRisk(trades), [trades]);
  const simulation = useSimulation(trades, dimensions, rules, start, risk ?? 0, rMode);
  const { asTraded, simulated } = simulation;
  const { showSim, tradesWindow } = useSimTradesWindow(trades, simulation);

  const point = (figure: EquityMark) => {
    setMark(mark === figure ? null : figure);
    document.getElementById(EQUITY_ID)?.scrollIntoView({ block: 'nearest', behavior: scrollMotion() });
  };
  const configureProp = () => {
    showRail(true);
    requestAnimationFrame(showPropRules);
  };

  return (
    <>
      <ScrollGuide root={results} label="Jump to a Simulator box" />
      <div className={classNames(styles.page, !isRailShown && styles.folded)}>
        <RulesRail
          settings={settings}
          onChange={change}
          isShown={isRailShown}
          onShownChange={showRail}
          accountBalance={accountBalance}
          usualBalance={usualBalance}
          usualRisk={risk}
          withoutRisk={simulated.skipped.noRisk}
          trades={trades}
          dimensions={dimensions}
        />
        <div ref={setResults} className={styles.results}>
          <ResultFigures simulation={simulation} mark={mark} onMark={point} showSim={showSim} />
          <EquityPart
            asTraded={asTraded}
            simulated={simulated}
            start={start}
            mark={mark}
            showSim={showSim}
            groupReasons={simulation.groupReasons}
          />
          <Projections
            trades={trades}
            simulation={simulation}
            room={room}
            ruinPercent={settings.ruinPercent}
            onChange={change}
            onConfigureProp={configureProp}
          />
          {unit === 'r' && (
            <p className={classNames('small muted', styles.note)}>
              The simulator works in money (balances), whatever the $ | R switch.
            </p>
          )}
        </div>
      </div>
      {tradesWindow}
    </>
  );
}
