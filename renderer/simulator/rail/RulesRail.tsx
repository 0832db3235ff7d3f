import { PanelLeftClose, PanelLeftOpen } from 'lucide-react';
import { useMemo, useRef, useState } from 'react';
import type { Dimension } from '../../../shared/edge/dimension';
import { DEFAULTS, type SimulatorSettings } from '../../../shared/simulator/settings/simulatorSettings';
import { rValue } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { IconButton } from '../../kit/buttons/IconButton';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { focusAfter } from '../../kit/focus/focusAfter';
import { classNames } from '../../kit/styles/classNames';
import { MixedTradesNote } from '../MixedTradesNote';
import { PropRulesGroup } from '../prop/PropRulesGroup';
import type { ChangeSettings } from '../useSimulatorSettings';
import { DayRulesGroup } from './DayRulesGroup';
import { PartialsGroup } from './PartialsGroup';
import styles from './RulesRail.module.css';
import { SizeGroup } from './SizeGroup';
import { StartGroup } from './StartGroup';
import { TakeSkipGroup } from './TakeSkipGroup';
import { useFitToScroller } from './useFitToScroller';

export type RailGroupProps = { settings: SimulatorSettings; onChange: ChangeSettings };

/** Of rules in R, which do nothing while no trade has a risk. */
export type RulesInRProps = RailGroupProps & { hasRisk: boolean };

type RulesRailProps = RailGroupProps & {
  isShown: boolean;
  onShownChange: (isShown: boolean) => void;
  /** Of the accounts of the trades; null when they have none. */
  accountBalance: number | null;
  /** In force while the trader enters none. */
  usualBalance: number;
  /** In force while the trader fixes the risk and enters none; null when no trade has one. */
  usualRisk: number | null;
  /** Trades that the sizing leaves out. */
  withoutRisk: number;
  trades: readonly StoredTrade[];
  dimensions: readonly Dimension[];
};

/** The rules of the simulation, beside what they lead to. */
export function RulesRail({ isShown, onShownChange, ...props }: RulesRailProps) {
  const { settings, onChange, trades } = props;
  const hasRisk = useMemo(() => trades.some((trade) => rValue(trade, 'net') !== null), [trades]);
  const [rail, setRail] = useState<HTMLElement | null>(null);
  const height = useFitToScroller(rail);
  const foldButton = useRef<HTMLButtonElement>(null);
  const fold = () => focusAfter(() => onShownChange(!isShown), foldButton);
  if (!isShown) {
    return (
      <button
        ref={foldButton}
        type="button"
        className={classNames('card', styles.folded)}
        title="Show the rules"
        onClick={fold}
      >
        <PanelLeftOpen aria-hidden />
        <span>Rules</span>
      </button>
    );
  }
  const fitted = height === undefined ? undefined : { '--fitted': `${height}px` };
  return (
    <aside ref={setRail} className={classNames('card', styles.rail)} style={fitted} aria-label="Simulation settings">
      <header>
        {/* Where the rail folds to: another press opens it again. */}
        <IconButton
          ref={foldButton}
          icon={PanelLeftClose}
          label="Hide the rules"
          title="Hide the rules: more room for the results"
          onClick={fold}
        />
        <h2>Rules</h2>
        <LinkButton
          title="Back to the trades as they were"
          onClick={() => onChange({ ...DEFAULTS, startBalance: settings.startBalance })}
        >
          Reset
        </LinkButton>
      </header>
      <div className={styles.rules}>
        <MixedTradesNote trades={trades} />
        <StartGroup {...props} />
        <SizeGroup {...props} />
        <DayRulesGroup settings={settings} onChange={onChange} hasRisk={hasRisk} />
        <PartialsGroup settings={settings} onChange={onChange} hasRisk={hasRisk} />
        <TakeSkipGroup {...props} />
        <PropRulesGroup />
      </div>
    </aside>
  );
}
