/*
 * Shows how many items are picked and offers to delete them or drop the selection. Deleting is
 * left to the caller's onDelete, while Clear empties the picks directly; neither button asks for
 * confirmation here.
 */
import { Trash2, X } from 'lucide-react';
import { formatNumber } from '../../../shared/values/format';
import { Button } from '../../kit/buttons/Button';
import styles from './SelectionToolbar.module.css';
import type { Picks } from './usePicks';

type SelectionToolbarProps = { picks: Picks; onDelete: () => void };

export function SelectionToolbar({ picks, onDelete }: SelectionToolbarProps) {
  return (
    <div role="toolbar" aria-label="Selected items" className={styles.toolbar}>
      <b>{formatNumber(picks.count)} selected</b>
      <Button kind="danger" icon={Trash2} onClick={onDelete}>
        Delete
      </Button>
      <Button kind="quiet" icon={X} onClick={picks.clear}>
        Clear
      </Button>
      <span className="muted">Deleted items can be restored from Settings → Deleted.</span>
    </div>
  );
}
