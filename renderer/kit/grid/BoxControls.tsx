/*
 * Draws the corner controls of one box: a toggle to hide it, left out for a pane that is always
 * shown, and a grip that takes arrow keys. The grip only reports the arrow and whether Shift was
 * held; the owner works out the new layout.
 */
import { GripVertical } from 'lucide-react';
import type { KeyboardEvent } from 'react';
import { IconButton } from '../buttons/IconButton';
import { afterKitDrew } from './drawnBoxes';
import type { GridPane } from './gridPane';
import { ARROWS, type Arrow } from './keyMoves';
import styles from './PaneGrid.module.css';
import { PaneToggle } from './PaneToggle';

type BoxControlsProps = {
  pane: GridPane;
  hidden: boolean;
  onHiddenChange: (hidden: boolean) => void;
  onArrow: (arrow: Arrow, resizes: boolean) => void;
};

/** In the corner of a box while its page is being arranged. */
export function BoxControls({ pane, hidden, onHiddenChange, onArrow }: BoxControlsProps) {
  function onKeyDown(event: KeyboardEvent<HTMLElement>): void {
    const arrow = ARROWS.find((key) => key === event.key);
    // Shift is let through because it chooses resizing; the other modifiers leave the key to the
    // browser.
    if (!arrow || event.ctrlKey || event.altKey || event.metaKey) return;
    event.preventDefault();
    onArrow(arrow, event.shiftKey);
    // React clears currentTarget once the handler ends, so the button is kept for the later frame.
    const grip = event.currentTarget;
    afterKitDrew(() => grip.scrollIntoView({ block: 'nearest' }));
  }
  return (
    <div className={styles.controls}>
      {!pane.alwaysShown && <PaneToggle label={pane.title} hidden={hidden} onChange={onHiddenChange} />}
      <IconButton
        small
        icon={GripVertical}
        label={`Move ${pane.title}`}
        title="Drag to move; drag an edge or corner to resize"
        aria-description="Arrow keys move the box; with Shift they resize it"
        aria-keyshortcuts="ArrowLeft ArrowRight ArrowUp ArrowDown Shift+ArrowLeft Shift+ArrowRight Shift+ArrowUp Shift+ArrowDown"
        className={styles.grip}
        onKeyDown={onKeyDown}
      />
    </div>
  );
}
