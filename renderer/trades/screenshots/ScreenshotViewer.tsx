/*
 * Shows one screenshot over the whole page, with buttons, keys and thumbnails to move to others.
 * The parent owns the index: each way of moving only asks for a new one through onIndexChange, and
 * the picture follows on the next render. The main image is keyed by the screenshot's id, so each
 * one gets a new element, whose load sets the proportions for the styles. It renders into the
 * body, outside the parent's own elements.
 */
import { ChevronLeft, ChevronRight, X } from 'lucide-react';
import { useRef } from 'react';
import { createPortal } from 'react-dom';
import type { Screenshot } from '../../../shared/trades/screenshots';
import { ScreenshotImage } from '../../journal/screenshots/ScreenshotImage';
import { IconButton } from '../../kit/buttons/IconButton';
import { useBackdrop } from '../../kit/dialogs/useBackdrop';
import { useModalFocus } from '../../kit/dialogs/useModalFocus';
import { useDisplay } from '../../kit/display/DisplayProvider';
import { useKeyLayer } from '../../kit/focus/keyStack';
import { useEndOfSteps } from '../../kit/focus/useEndOfSteps';
import { classNames } from '../../kit/styles/classNames';
import styles from './ScreenshotViewer.module.css';
import { shotName } from './shotTexts';

type ScreenshotViewerProps = {
  shots: readonly Screenshot[];
  /**
   * Counts from zero. Nothing is drawn when it lies outside the list.
   */
  index: number;
  onIndexChange: (index: number) => void;
  /**
   * Reached from the close button, Escape and the backdrop alike.
   */
  onClose: () => void;
};

/** One screenshot as large as the window allows, with a way to its neighbours. */
export function ScreenshotViewer({ shots, index, onIndexChange, onClose }: ScreenshotViewerProps) {
  const dialog = useRef<HTMLDivElement>(null);
  const { accent } = useDisplay();
  // Undefined at the first screenshot, just as onNext is at the last: with three screenshots,
  // index 2 has no next. The keys, the focus handling and the disabled state of the buttons all go
  // by these two, so they can't disagree about where the list ends.
  const onPrevious = index > 0 ? () => onIndexChange(index - 1) : undefined;
  const onNext = index < shots.length - 1 ? () => onIndexChange(index + 1) : undefined;
  // Escape and the steps belong to one layer, so they come and go together with the viewer.
  useKeyLayer({ onEscape: onClose, steps: { onPrevious, onNext } });
  useModalFocus(dialog, true);
  // Gets the same two steps as the key layer, because a button that has just become disabled can't
  // keep taking key presses.
  useEndOfSteps(dialog, { onPrevious, onNext });
  const backdrop = useBackdrop(onClose);

  const shot = shots[index];
  // Has to stay below the hooks: React needs the same hooks in the same order on each render,
  // including one with an index that no longer exists.
  if (!shot) return null;
  return createPortal(
    <div
      ref={dialog}
      role="dialog"
      aria-modal="true"
      aria-label="Screenshot"
      tabIndex={-1}
      className={styles.viewer}
      // What comes up by itself waits until the picture is closed.
      data-picture
      // It is dark in the light mode too.
      data-mode="dark"
      data-accent={accent}
      {...backdrop}
    >
      <IconButton icon={X} label="Close" className={styles.close} onClick={onClose} />
      {/* At either end the button stays: a press where it was would close the picture. */}
      {shots.length > 1 && (
        <>
          <IconButton
            icon={ChevronLeft}
            label="Previous screenshot"
            className={classNames(styles.step, styles.previous)}
            disabled={!onPrevious}
            onClick={onPrevious}
          />
          <IconButton
            icon={ChevronRight}
            label="Next screenshot"
            className={classNames(styles.step, styles.next)}
            disabled={!onNext}
            onClick={onNext}
          />
        </>
      )}
      <div className={styles.place}>
        <ScreenshotImage
          key={shot.id}
          fileName={shot.fileName}
          alt={shotName(shot, index)}
          onLoad={({ currentTarget: { style, naturalWidth, naturalHeight } }) =>
            style.setProperty('--shape', String(naturalWidth / naturalHeight))
          }
        />
      </div>
      <p>
        {shot.caption && <span>{shot.caption}</span>}
        <span className="muted">
          {index + 1} of {shots.length}
        </span>
      </p>
      {shots.length > 1 && (
        <div className={styles.thumbnails}>
          {shots.map((other, at) => (
            <button
              key={other.id}
              ref={at === index ? bringIntoView : undefined}
              type="button"
              title={shotName(other, at)}
              aria-label={`Screenshot ${at + 1}`}
              aria-current={at === index}
              onClick={() => onIndexChange(at)}
            >
              <ScreenshotImage fileName={other.fileName} alt="" loading="lazy" />
            </button>
          ))}
        </div>
      )}
    </div>,
    document.body,
  );
}

/**
 * Used as a ref, so React calls it with the thumbnail when it becomes the current one and with
 * null when it stops being so. Being defined outside the component, it stays the same function
 * between renders; an inline one would run, and scroll, on each render.
 */
function bringIntoView(thumbnail: HTMLElement | null): void {
  // Nearest moves the row only as far as needed, and not at all when the thumbnail is already in
  // view.
  thumbnail?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}
