/*
 * Opens the window for replaying a trading day and hands it that day's trades. The window is
 * mounted only while open, so its own state starts afresh each time.
 */
import { History } from 'lucide-react';
import { useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { Button } from '../../kit/buttons/Button';
import { BacktestWindow } from './BacktestWindow';

type BacktestButtonProps = {
  /** The trading day. */
  day: string;
  trades: readonly StoredTrade[];
};

/** Trades a day once more for practice, in Sierra Chart's own replay. */
export function BacktestButton({ day, trades }: BacktestButtonProps) {
  const [open, setOpen] = useState(false);
  // Kept here, outside the window, so that the chosen chart is still there when the window is
  // opened again.
  const [chart, setChart] = useState('');
  return (
    <>
      <Button
        kind="quiet"
        icon={History}
        title="Backtest in Sierra Chart: its replay from a time you pick"
        onClick={() => setOpen(true)}
      >
        Backtest
      </Button>
      {open && (
        <BacktestWindow day={day} trades={trades} chosen={chart} onChoose={setChart} onClose={() => setOpen(false)} />
      )}
    </>
  );
}
