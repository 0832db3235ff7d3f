/*
 * Toggles one trade's bookmark; label and pressed state are both read from `trade.bookmarked`, so
 * the button changes its look once it is given the updated trade.
 */
import { Bookmark } from 'lucide-react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { IconButton } from '../../kit/buttons/IconButton';
import { useBookmark } from '../useBookmark';
import styles from './TradeHead.module.css';

export function BookmarkButton({ trade }: { trade: StoredTrade }) {
  const toggle = useBookmark(trade);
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
