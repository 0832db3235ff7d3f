import { Bookmark } from 'lucide-react';
import { useRef } from 'react';
import { kestrune } from '../../../bridge/client';
import type { StoredTrade } from '../../../shared/trades/trade';
import { IconButton } from '../../kit/buttons/IconButton';
import styles from './TradeHead.module.css';

type BookmarkButtonProps = { trade: StoredTrade; onTradeUpdated: (trade: StoredTrade) => void };

export function BookmarkButton({ trade, onTradeUpdated }: BookmarkButtonProps) {
  // Not disabled meanwhile: the button would flicker and lose the keyboard.
  const busy = useRef(false);
  const toggle = async () => {
    if (busy.current) return;
    busy.current = true;
    try {
      const updated = await kestrune.updateJournalFields(trade.id, { bookmarked: !trade.bookmarked });
      if (updated) onTradeUpdated(updated);
    } finally {
      busy.current = false;
    }
  };
  return (
    <IconButton
      icon={Bookmark}
      label={trade.bookmarked ? 'Remove bookmark' : 'Bookmark this trade'}
      aria-pressed={trade.bookmarked}
      className={styles.bookmark}
      onClick={toggle}
    />
  );
}
