/*
 * Puts a button on the page that opens the current week in a WeekDialog. The week in state is both
 * the open flag and the week shown: the button sets it, the dialog's steps replace it and closing
 * sets it back to null.
 */
import { NotebookPen } from 'lucide-react';
import { useMemo, useState } from 'react';
import { type TradesByDay, tradesByDay } from '../../../shared/stats/tradesByDay';
import { weekKeyOf } from '../../../shared/time/weeks';
import { todayIn } from '../../journal/localToday';
import type { PageProps } from '../../journal/pageProps';
import { Button } from '../../kit/buttons/Button';
import { useDisplay } from '../../kit/display/DisplayProvider';
import { WeekDialog } from './WeekDialog';
import styles from './WeeklyNoteButton.module.css';

/**
 * Shared by all renders, so the dialog gets the same empty map each time.
 */
const NO_DAYS: TradesByDay = new Map();

/** Opens the running week over the trades, with the trades of all its days whatever the filter's period. */
export function WeeklyNoteButton({ data, tradesAnyDate }: PageProps) {
  const { weekStart } = useDisplay();
  const [week, setWeek] = useState<string | null>(null);
  const isOpen = week !== null;
  // Grouping by day waits until the dialog is open, so a closed button costs nothing when the
  // trades change.
  const days = useMemo(() => (isOpen && tradesAnyDate ? tradesByDay(tradesAnyDate) : NO_DAYS), [isOpen, tradesAnyDate]);
  // Placed after the hooks, which must run in the same order on every render. It takes an open
  // dialog away as well, but the week stays in state.
  if (data.total === 0 || tradesAnyDate === null) return null;
  return (
    <>
      <Button
        icon={NotebookPen}
        title="This week's stats and notes"
        className={styles.button}
        onClick={() => setWeek(weekKeyOf(todayIn('week', weekStart), weekStart))}
      >
        Weekly note
      </Button>
      {isOpen && <WeekDialog week={week} days={days} onWeekChange={setWeek} onClose={() => setWeek(null)} />}
    </>
  );
}
