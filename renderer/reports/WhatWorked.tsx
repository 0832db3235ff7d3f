/*
 * Lists the groups of trades that stood out in a period, the gaining ones apart from the losing
 * ones, and opens the trades behind a group. The period's trades give the dimensions to group by,
 * those with a result are measured, and the whole journal decides what counts as won only. Both
 * lists come from one calculation.
 */
import { useMemo } from 'react';
import { accountsShareDays } from '../../shared/edge/accountsShareDays';
import type { EdgeGroup } from '../../shared/edge/edgeGroups';
import type { PeriodKind } from '../../shared/edge/periodSummaries';
import { STANDOUT_TRADES, standouts } from '../../shared/edge/standouts';
import { wonOnly } from '../../shared/edge/wonOnly';
import type { StoredTrade } from '../../shared/trades/trade';
import { group } from '../../shared/trades/tradeGroup';
import { useJournal } from '../journal/journal';
import { useResultUnit } from '../journal/resultUnit';
import { useDimensions } from '../journal/useDimensions';
import type { ShowTrades } from '../trades/windows/useTradesWindow';
import { GroupList } from './GroupList';

type WhatWorkedProps = {
  kind: PeriodKind;
  /** All of the period's: a trade's place in its day is counted among them. */
  trades: readonly StoredTrade[];
  /** Those that have a result. */
  counted: readonly StoredTrade[];
  /** The whole journal. */
  allTrades: readonly StoredTrade[];
  show: ShowTrades;
};

/** The groups of trades that gained and lost most surely in a period. */
export function WhatWorked({ kind, trades, counted, allTrades, show }: WhatWorkedProps) {
  const { value, format } = useResultUnit();
  const dimensions = useDimensions(trades);
  const { tagGroups } = useJournal();
  // The whole journal is passed because one period may hold too few trades to judge by. The empty
  // fallback is made inside the memo, since a new array among the dependencies would defeat it.
  const isWonOnly = useMemo(() => wonOnly(tagGroups ?? [], allTrades), [tagGroups, allTrades]);
  const { worked, failed } = useMemo(
    () => standouts(counted, dimensions, value, isWonOnly),
    [counted, dimensions, value, isWonOnly],
  );
  const shareDays = useMemo(() => accountsShareDays(counted), [counted]);

  // A plain function called while rendering, not a component, so it must not use hooks.
  const list = (title: string, groups: readonly EdgeGroup[], empty: string) => {
    const open = (place: number) => {
      // The trades here are the group's own and hide the period's of the same name. The full list
      // goes along with the place, so the index of the clicked group has to fit this order.
      const shown = groups.map(({ dimensionTitle, key, trades }) => group(`${dimensionTitle}: ${key}`, trades));
      show(title, 'group', shown, place);
    };
    return <GroupList title={title} groups={groups} empty={empty} format={format} onOpen={open} />;
  };
  return (
    <>
      {list('What worked', worked, `Nothing stood out (${STANDOUT_TRADES}+ trades).`)}
      {list("What didn't", failed, `Nothing clearly lost (${STANDOUT_TRADES}+ trades).`)}
      <p className="small muted">
        One {kind} is mostly chance: Insights shows what lasts.
        {shareDays && ' Several accounts traded on the same days: choose one, or a copied trade counts as several.'}
      </p>
    </>
  );
}
