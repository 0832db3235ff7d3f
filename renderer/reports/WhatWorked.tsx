import { useMemo } from 'react';
import { type EdgeGroup, edgeGroups } from '../../shared/edge/edgeGroups';
import { rankGroups } from '../../shared/edge/rankGroups';
import { wonOnly } from '../../shared/edge/wonOnly';
import type { StoredTrade } from '../../shared/trades/trade';
import { group } from '../../shared/trades/tradeGroup';
import { useJournal } from '../journal/journal';
import { useResultUnit } from '../journal/resultUnit';
import { useDimensions } from '../journal/useDimensions';
import type { ShowTrades } from '../trades/windows/useTradesWindow';
import { GroupList } from './GroupList';

type WhatWorkedProps = {
  /** All of the period's: a trade's place in its day is counted among them. */
  trades: readonly StoredTrade[];
  /** Those that have a result. */
  counted: readonly StoredTrade[];
  /** The whole journal. */
  allTrades: readonly StoredTrade[];
  show: ShowTrades;
};

const MIN_TRADES = 3;
const LISTED = 3;

/** The groups of trades that gained and lost most surely in a period. */
export function WhatWorked({ trades, counted, allTrades, show }: WhatWorkedProps) {
  const { value, format } = useResultUnit();
  const dimensions = useDimensions(trades);
  const { tagGroups } = useJournal();
  const isWonOnly = useMemo(() => wonOnly(tagGroups ?? [], allTrades), [tagGroups, allTrades]);
  const { best, worst } = useMemo(() => {
    const groups = dimensions.flatMap((dimension) => edgeGroups(counted, dimension, value, MIN_TRADES));
    const telling = groups.filter((group) => !isWonOnly(group));
    return rankGroups(telling, counted.length, LISTED);
  }, [dimensions, counted, value, isWonOnly]);

  const list = (title: string, groups: readonly EdgeGroup[], empty: string) => {
    const open = (place: number) => {
      const shown = groups.map(({ dimensionTitle, key, trades }) => group(`${dimensionTitle}: ${key}`, trades));
      show(title, 'group', shown, place);
    };
    return <GroupList title={title} groups={groups} empty={empty} format={format} onOpen={open} />;
  };
  return (
    <>
      {list('What worked', best, `Nothing stood out (${MIN_TRADES}+ trades).`)}
      {list("What didn't", worst, `Nothing clearly lost (${MIN_TRADES}+ trades).`)}
    </>
  );
}
