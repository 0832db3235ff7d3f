import { useMemo } from 'react';
import { replayedPoints } from '../../shared/simulator/days/replayedPoints';
import { simDaysFromPoints } from '../../shared/simulator/days/simDaysFromPoints';
import { tradedDays } from '../../shared/simulator/days/tradedDays';
import { netPnl } from '../../shared/trades/risk';
import type { StoredTrade } from '../../shared/trades/trade';
import { MonteCarloPart } from './carlo/MonteCarloPart';
import { DrawdownPart } from './drawdown/DrawdownPart';
import { GoalsPart } from './goals/GoalsPart';
import { PropFirmPart } from './prop/PropFirmPart';
import type { Simulation } from './useSimulation';
import type { ChangeSettings } from './useSimulatorSettings';

type ProjectionsProps = {
  trades: readonly StoredTrade[];
  simulation: Simulation;
  /** What the running prop account of the trades can still lose; null where they aren't those of one. */
  room: number | null;
  ruinPercent: number;
  onChange: ChangeSettings;
  /** Shows the prop firm's rules. */
  onConfigureProp: () => void;
};

/** The simulated trades thrown forward. A component of its own: the page can be drawn and used before it is ready. */
export function Projections({ trades, simulation, room, ruinPercent, onChange, onConfigureProp }: ProjectionsProps) {
  const { simulated, kept, outcomes, sizing, dayLimits, start } = simulation;
  const netOf = outcomes.resultOf;
  const withoutRisk = simulated.skipped.noRisk;
  const { results, days } = useMemo(() => {
    const { points, risk } = replayedPoints(simulated.taken, sizing, start, netOf);
    return { results: points.map(({ result }) => result), days: simDaysFromPoints(points, risk) };
  }, [simulated, sizing, start, netOf]);
  const record = useMemo(() => tradedDays(trades), [trades]);
  const asTraded = useMemo(
    () => (sizing.mode === 'actual' ? null : simulated.taken.map(({ trade }) => netPnl(trade))),
    [simulated, sizing],
  );
  return (
    <>
      <MonteCarloPart
        results={results}
        asTraded={asTraded}
        withoutRisk={withoutRisk}
        room={room}
        start={start}
        sizing={sizing.mode}
        ruinPercent={ruinPercent}
        onRuinChange={(percent) => onChange({ ruinPercent: percent })}
      />
      <PropFirmPart
        record={record}
        kept={kept}
        outcomes={outcomes}
        dayLimits={dayLimits}
        days={days}
        withoutRisk={withoutRisk}
        onUseRisk={(riskAmount) => onChange({ sizing: 'fixed', riskAmount })}
        onConfigure={onConfigureProp}
      />
      <DrawdownPart record={record} days={days} withoutRisk={withoutRisk} />
      <GoalsPart
        trades={kept}
        netOf={netOf}
        start={start}
        onUseRules={({ risk, rules: { maxTrades, lossLimit, profitStop } }) =>
          onChange({
            sizing: 'fixed',
            riskAmount: risk,
            maxTradesPerDay: maxTrades,
            dayUnit: 'money',
            dailyLossLimit: lossLimit,
            dailyProfitTarget: profitStop,
          })
        }
      />
    </>
  );
}
