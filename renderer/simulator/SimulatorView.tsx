import { useMemo, useState } from 'react';
import type { StoredTrade } from '../../shared/trades/trade';
import type { DayPopupSettings } from '../journal/pageProps';
import { useResultUnit } from '../journal/resultUnit';
import { useDimensions } from '../journal/useDimensions';
import { classNames } from '../kit/controls/classNames';
import { isBoolean, usePersistentState } from '../kit/preferences';
import { useTradesWindow } from '../trades/useTradesWindow';
import { MonteCarloPart } from './carlo/MonteCarloPart';
import { RulesRail } from './rail/RulesRail';
import { type PointedFigure, ResultFigures } from './results/ResultFigures';
import styles from './Simulator.module.css';
import { useSettled } from './useSettled';
import { useSimulation } from './useSimulation';
import { useSimulatorSettings } from './useSimulatorSettings';
import { useStartingBalance } from './useStartingBalance';

type SimulatorViewProps = { trades: readonly StoredTrade[]; popupSettings: DayPopupSettings };

const USUAL_BALANCE = 50_000;

export function SimulatorView({ trades, popupSettings }: SimulatorViewProps) {
  const { unit, rMode, counted } = useResultUnit();
  const [settings, change] = useSimulatorSettings();
  const [isRailShown, showRail] = usePersistentState('ui.simRail', true, isBoolean);
  const [pointed, setPointed] = useState<PointedFigure | null>(null);
  const { show, tradesWindow } = useTradesWindow(trades, popupSettings);

  const accountBalance = useStartingBalance(trades);
  const dimensions = useDimensions(
    useMemo(() => counted(trades), [counted, trades]),
    popupSettings.tagGroups,
  );
  const rules = useSettled(settings);
  const start = rules.startBalance ?? accountBalance ?? USUAL_BALANCE;
  const { asTraded, simulated, results } = useSimulation(trades, dimensions, rules, start, rMode);

  return (
    <>
      <div className={classNames(styles.page, !isRailShown && styles.folded)}>
        <RulesRail
          settings={settings}
          onChange={change}
          isShown={isRailShown}
          onShownChange={showRail}
          accountBalance={accountBalance}
          usualBalance={accountBalance ?? USUAL_BALANCE}
          withoutRisk={simulated.skipped.noRisk}
        />
        <div className={styles.results}>
          <ResultFigures
            asTraded={asTraded}
            simulated={simulated}
            pointed={pointed}
            onPoint={(figure) => setPointed(pointed === figure ? null : figure)}
            onShowTrades={show}
          />
          <MonteCarloPart
            results={results}
            start={start}
            sizing={rules.sizing}
            ruinPercent={settings.ruinPercent}
            onRuinChange={(ruinPercent) => change({ ruinPercent })}
          />
          {unit === 'r' && (
            <p className="small muted">The simulator works in money (balances), whatever the $ | R switch.</p>
          )}
        </div>
      </div>
      {tradesWindow}
    </>
  );
}
