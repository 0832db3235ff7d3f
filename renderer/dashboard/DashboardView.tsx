import { useContext, useDeferredValue, useMemo, useState } from 'react';
import type { CommissionSetup } from '../../shared/accounts/commissions';
import type { StoredTrade } from '../../shared/trades/trade';
import type { PageProps } from '../journal/pageProps';
import { ResultUnitContext } from '../journal/resultUnit';
import { ScrollGuide } from '../kit/scrollGuide/ScrollGuide';
import { classNames } from '../kit/styles/classNames';
import { useTradesWindow } from '../trades/windows/useTradesWindow';
import { DashboardGrid } from './DashboardGrid';

type DashboardViewProps = PageProps & {
  trades: readonly StoredTrade[];
  setup: CommissionSetup;
  /** Whether the first drawing too leaves all but the figures to a second one. */
  figuresFirst: boolean;
};

/**
 * Everything that the figures come from changes together, in one drawing that lets clicks and keys through: no figure
 * stands beside one of another period or unit. Until then the old ones grow faint.
 */
export function DashboardView({ figuresFirst, ...props }: DashboardViewProps) {
  const { trades, setup, allTrades, tradesAnyDate, filter, today } = props;
  const unit = useContext(ResultUnitContext);
  const latest = useMemo(
    () => ({ trades, setup, allTrades, tradesAnyDate, filter, today, unit }),
    [trades, setup, allTrades, tradesAnyDate, filter, today, unit],
  );
  const shown = useDeferredValue(latest);
  const isFilled = useDeferredValue(true, !figuresFirst);
  const isOutdated = shown.filter !== filter || shown.unit !== unit;
  const [root, setRoot] = useState<HTMLElement | null>(null);
  // Here, so that an edit in the window shows at once.
  const { show, tradesWindow } = useTradesWindow(trades);

  return (
    <>
      {!props.customizing && <ScrollGuide root={root} label="Jump to a Dashboard box" />}
      <div ref={setRoot} aria-busy={shown !== latest || !isFilled} className={classNames(isOutdated && 'outdated')}>
        <ResultUnitContext value={shown.unit}>
          <DashboardGrid
            {...props}
            {...shown}
            isFilled={isFilled}
            isOutdated={isOutdated}
            chosenUnit={unit}
            show={show}
            isCovered={tradesWindow !== null}
          />
        </ResultUnitContext>
      </div>
      {tradesWindow}
    </>
  );
}
