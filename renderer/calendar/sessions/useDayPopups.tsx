import { type ReactNode, useCallback, useMemo, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { TradesByDay } from '../../../shared/stats/tradesByDay';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useWithInHand } from '../../journal/inHand';
import { DayTradesDialog } from '../../trades/windows/DayTradesDialog';
import { neighbourDays } from './neighbourDays';
import { SessionDialog } from './SessionDialog';
import { useNoted } from './useNoted';
import { WeekDialog } from './WeekDialog';

type DayPopups = {
  openTrades: (day: string) => void;
  openSession: (day: string) => void;
  /** Takes the Monday that names the week. */
  openWeek: (week: string) => void;
  /** The days whose session record holds something. */
  notedDays: ReadonlySet<string>;
  /** The weeks with notes, by their Monday. */
  notedWeeks: ReadonlySet<string>;
  /** For a page that changes a day's record itself. */
  readNotedDays: () => void;
  /** The open pop-up, for the page to place. */
  popup: ReactNode;
};

/** What is open; a week by its Monday. */
type Open = { kind: 'trades' | 'session' | 'week'; day: string };

const NO_TRADES: readonly StoredTrade[] = [];

/** The one pop-up that a page of days can have open. `onRecordsChanged` runs after every change of a day or week. */
export function useDayPopups(days: TradesByDay, onRecordsChanged?: () => void): DayPopups {
  const [open, setOpen] = useState<Open | null>(null);
  const [notedDays, readNotedDays] = useNoted(() => kestrune.listNotedDays(), onRecordsChanged);
  const [notedWeeks, readNotedWeeks] = useNoted(() => kestrune.listNotedWeeks(), onRecordsChanged);
  const openTrades = useCallback((day: string) => setOpen({ kind: 'trades', day }), []);
  const openSession = useCallback((day: string) => setOpen({ kind: 'session', day }), []);
  const openWeek = useCallback((week: string) => setOpen({ kind: 'week', day: week }), []);
  const all = useMemo(() => (open ? [...days.values()].flat() : NO_TRADES), [days, open]);
  // A trade that is open stays with its day while its date is corrected.
  const trades = useWithInHand(all, (open && days.get(open.day)) ?? NO_TRADES, open);
  // Its last trade was deleted, maybe in this very pop-up; kept open, it would come back with the day's next trade.
  if (open?.kind === 'trades' && trades.length === 0) setOpen(null);
  const tradingDays = useMemo(() => [...days.keys()].sort(), [days]);
  const sessionDays = useMemo(() => [...new Set([...days.keys(), ...notedDays])].sort(), [days, notedDays]);

  const draw = ({ kind, day }: Open): ReactNode => {
    const onClose = () => setOpen(null);
    if (kind === 'week') {
      return (
        <WeekDialog week={day} days={days} onWeekChange={openWeek} onClose={onClose} onNoteSaved={readNotedWeeks} />
      );
    }
    const { previous, next } = neighbourDays(kind === 'trades' ? tradingDays : sessionDays, day);
    const stepTo = (other: string | undefined) => (other ? () => setOpen({ kind, day: other }) : undefined);
    const steps = { onPreviousDay: stepTo(previous), onNextDay: stepTo(next) };
    if (kind === 'session') {
      return (
        <SessionDialog
          day={day}
          trades={trades}
          {...steps}
          onClose={onClose}
          onShowTrades={trades.length > 0 ? () => openTrades(day) : undefined}
          onNotesSaved={readNotedDays}
          hasRecord={notedDays.has(day)}
        />
      );
    }
    return (
      <DayTradesDialog
        key={day}
        day={day}
        trades={trades}
        {...steps}
        onClose={onClose}
        onShowSession={() => openSession(day)}
      />
    );
  };

  return { openTrades, openSession, openWeek, notedDays, notedWeeks, readNotedDays, popup: open && draw(open) };
}
