/*
 * Builds the card of a day's trades in the background and hands it over, or the message of what
 * failed. A change of day or trades starts a new build, and an outcome is stored with the array it
 * was made from.
 */
import { useEffect, useState } from 'react';
import type { StoredTrade } from '../../../../shared/trades/trade';
import type { BuiltDailyCard } from './buildDailyCard';

type Outcome = { card?: BuiltDailyCard; problem?: string };

const NOTHING: Outcome = {};

/** The card of a day's trades, or why there is none; nothing while it is made. */
export function useDailyCard(day: string, trades: readonly StoredTrade[]): Outcome {
  const [made, setMade] = useState<{ trades: readonly StoredTrade[]; outcome: Outcome }>();

  useEffect(() => {
    if (trades.length === 0) return;
    // The cleanup clears this on a change or unmount, so a slow earlier build can't replace a
    // newer one.
    let latest = true;
    const show = (outcome: Outcome) => {
      if (latest) setMade({ trades, outcome });
    };
    build(day, trades).then(
      (card) => show({ card }),
      (error) => show({ problem: error instanceof Error ? error.message : String(error) }),
    );
    return () => {
      latest = false;
    };
  }, [day, trades]);

  // Compared by identity, which hides the old card as soon as other trades come in. The caller
  // must keep the same array between renders, or no outcome would ever match.
  return made?.trades === trades ? made.outcome : NOTHING;
}

async function build(day: string, trades: readonly StoredTrade[]): Promise<BuiltDailyCard> {
  const { buildDailyCard } = await import('./buildDailyCard');
  return buildDailyCard(day, trades);
}
