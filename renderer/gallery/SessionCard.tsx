/*
 * Draws the session of a day as a gallery card, with its trades summed up in the chosen unit; a
 * click hands the day to onOpen.
 */
import { CalendarDays } from 'lucide-react';
import { memo, useMemo } from 'react';
import { summarize } from '../../shared/stats/summarize';
import type { StoredTrade } from '../../shared/trades/trade';
import { tradeCount } from '../../shared/values/format';
import { longDate } from '../journal/dateLabels';
import { wholeR } from '../journal/noRisk';
import { useResultUnit } from '../journal/resultUnit';
import { CardFrame } from './CardFrame';
import type { SessionCover } from './galleryCards';

type SessionCardProps = {
  card: SessionCover;
  /** Of the day; none when the filter leaves none. */
  trades: readonly StoredTrade[] | undefined;
  onOpen: (day: string) => void;
};

/**
 * memo compares props by reference, so it spares a render only while the parent passes the same
 * card, trades and onOpen.
 */
export const SessionCard = memo(function SessionCard({ card, trades, onOpen }: SessionCardProps) {
  const { day, cover, count, notes } = card;
  const { unit, rMode } = useResultUnit();
  // Undefined when the day has no trades. The card then reads “No trades” and passes on an
  // undefined result, which CardFrame leaves out, whereas it would show a dash for null.
  const summary = useMemo(() => trades && summarize(trades, rMode, unit), [trades, rMode, unit]);
  const date = longDate(day);
  return (
    <CardFrame
      onClick={() => onOpen(day)}
      head={
        <>
          <CalendarDays aria-hidden />
          <b>Session</b>
        </>
      }
      date={date}
      picture={{ fileName: cover, count, alt: `Session screenshot, ${date}` }}
      count={summary ? tradeCount(summary.trades) : 'No trades'}
      r={summary ? wholeR(summary) : null}
      result={summary?.result}
      notes={notes}
    />
  );
});
