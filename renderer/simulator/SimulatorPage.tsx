import { FlaskConical } from 'lucide-react';
import type { StoredTrade } from '../../shared/trades/trade';
import type { DayPopupSettings } from '../journal/pageProps';
import { EmptyState } from '../kit/controls/EmptyState';
import { SimulatorView } from './SimulatorView';

type SimulatorPageProps = { trades: readonly StoredTrade[]; settings: DayPopupSettings };

/** The trader's own record replayed under other rules, and thrown forward. */
export function SimulatorPage({ trades, settings }: SimulatorPageProps) {
  if (trades.length === 0) return <EmptyState icon={FlaskConical} title="No trades for these filters yet." />;
  return <SimulatorView trades={trades} popupSettings={settings} />;
}
