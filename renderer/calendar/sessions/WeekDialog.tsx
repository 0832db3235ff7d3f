/*
 * Shows one week in a pop-up, with the figures of its trades and its notes. The week belongs to
 * the caller: previous and next only report the shifted week through onWeekChange, and the dialog
 * moves once that comes back as a prop. The body is keyed by week, so each step mounts a new notes
 * box for the new week.
 */
import { X } from 'lucide-react';
import { useMemo } from 'react';
import type { TradesByDay } from '../../../shared/stats/tradesByDay';
import { weekTrades } from '../../../shared/stats/weekTrades';
import { shiftWeek, weekDaysOf } from '../../../shared/time/weeks';
import { weekLabel } from '../../journal/dateLabels';
import { useHasTrades } from '../../journal/dayTradeCount';
import { IconButton } from '../../kit/buttons/IconButton';
import { CalendarPopup } from '../../kit/dialogs/CalendarPopup';
import { useDisplay } from '../../kit/display/DisplayProvider';
import { PeriodBody } from './PeriodBody';
import { WeekNotes } from './WeekNotes';

type WeekDialogProps = {
  /** The Monday that names the week. */
  week: string;
  days: TradesByDay;
  onWeekChange: (week: string) => void;
  onClose: () => void;
  /**
   * Left out by a caller that shows nothing about which weeks have notes.
   */
  onNoteSaved?: () => void;
};

/** A week: what its trades came to, and the trader's notes on it. */
export function WeekDialog({ week, days, onWeekChange, onClose, onNoteSaved }: WeekDialogProps) {
  const { weekStart } = useDisplay();
  // Depends on the week start too, because that setting decides which days belong to the week.
  const trades = useMemo(() => weekTrades(days, week, weekStart), [week, weekStart, days]);
  // Asked for the same days as the trades above, to tell a week without trades from one whose
  // trades the filters hide.
  const hasTrades = useHasTrades(weekDaysOf(week, weekStart));
  const label = weekLabel(week, weekStart);
  return (
    <CalendarPopup
      label={`Week of ${label}`}
      unit="week"
      onClose={onClose}
      onPrevious={() => onWeekChange(shiftWeek(week, -1))}
      onNext={() => onWeekChange(shiftWeek(week, 1))}
    >
      <header className="popup-head">
        <div>
          <p className="small muted">Week</p>
          <h2>{label}</h2>
        </div>
        <IconButton icon={X} label="Close" title="Close (Esc)" onClick={onClose} />
      </header>
      <PeriodBody
        key={week}
        trades={trades}
        empty={hasTrades ? 'No trades this week match these filters.' : 'No trades this week.'}
      >
        <WeekNotes week={week} onSaved={onNoteSaved} />
      </PeriodBody>
    </CalendarPopup>
  );
}
