import { Target } from 'lucide-react';
import { useMemo } from 'react';
import { performanceStats } from '../../shared/stats/performanceStats';
import type { StoredTrade } from '../../shared/trades/trade';
import type { DayPopupSettings } from '../journal/pageProps';
import { useResultUnit } from '../journal/resultUnit';
import { EmptyState } from '../kit/controls/EmptyState';
import { KeyFigures } from './KeyFigures';

type EdgeInsightsProps = { trades: readonly StoredTrade[]; settings: DayPopupSettings };

/** What works for the trader, and the plan that would have paid best. */
export function EdgeInsights({ trades }: EdgeInsightsProps) {
  const { counted: countedOf, value, format } = useResultUnit();
  const counted = useMemo(() => countedOf(trades), [countedOf, trades]);
  const overall = useMemo(() => performanceStats(counted, value), [counted, value]);
  if (counted.length === 0) return <EmptyState icon={Target} title="No trades with a result for these filters yet." />;
  return <KeyFigures overall={overall} format={format} />;
}
