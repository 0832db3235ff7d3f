/*
 * Draws the button that folds or unfolds one part of a list. It holds no state: arrow, label and
 * aria-expanded all follow what collapsed says for hiddenKey, and a click toggles that same key.
 */
import { ChevronDown, ChevronRight } from 'lucide-react';
import { IconButton } from '../../kit/buttons/IconButton';
import styles from './CollapseButton.module.css';
import type { Collapsed } from './useCollapsed';

type CollapseButtonProps = { name: string; hiddenKey: string; collapsed: Collapsed };

export function CollapseButton({ name, hiddenKey, collapsed }: CollapseButtonProps) {
  const isHidden = collapsed.isHidden(hiddenKey);
  return (
    <IconButton
      small
      className={styles.fold}
      icon={isHidden ? ChevronRight : ChevronDown}
      label={`${isHidden ? 'Show' : 'Hide'} ${name}`}
      aria-expanded={!isHidden}
      onClick={() => collapsed.toggle(hiddenKey)}
    />
  );
}
