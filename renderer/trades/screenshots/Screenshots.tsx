/*
 * Lists the screenshots of one owner and lets the user add, caption, sort, view and delete them.
 * useScreenshots holds the list and carries out the changes; this component keeps only what is on
 * display: the layout, the picture being viewed and the deletion being asked about. Images arrive
 * by drop, browsing or paste, and only a paste scrolls to its outcome, since it can be made while
 * the strip is out of sight.
 */
import { ArrowUpDown, Trash2 } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import type { ScreenshotOwner } from '../../../shared/trades/screenshots';
import { formatNumber } from '../../../shared/values/format';
import { ScreenshotImage } from '../../journal/screenshots/ScreenshotImage';
import { IconButton } from '../../kit/buttons/IconButton';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Segmented } from '../../kit/choices/Segmented';
import { Question } from '../../kit/dialogs/Question';
import { NotLoaded } from '../../kit/messages/NotLoaded';
import { usePersistentState } from '../../kit/preferences/preferences';
import { showInMiddle } from '../../kit/showInMiddle';
import { classNames } from '../../kit/styles/classNames';
import { CaptionInput } from './CaptionInput';
import { DropArea } from './DropArea';
import styles from './Screenshots.module.css';
import { ScreenshotViewer } from './ScreenshotViewer';
import { isShotLayout, SHOT_LAYOUTS, type ShotLayout } from './shotLayout';
import { shotName, takenAt } from './shotTexts';
import { usePastedImage } from './usePastedImage';
import { useScreenshots } from './useScreenshots';

type ScreenshotsProps = {
  /** Kept for the strip's whole life: give it a `key` that names the owner. */
  owner: ScreenshotOwner;
  /** How many there are by the owner's record: Sierra Chart's own can come in at any time. */
  count?: number;
  /** Gets the new number of screenshots after one was added or deleted, or all were sorted. */
  onCountChange: (count: number) => void;
  className?: string;
};

/** The screenshots of a trade or a trading day. */
export function Screenshots({ owner, count, onCountChange, className }: ScreenshotsProps) {
  const list = useScreenshots(owner, count, onCountChange);
  const { shots, problems } = list;
  // The layout is shared by all strips and kept as a preference; isShotLayout checks a stored
  // value.
  const [layout, setLayout] = usePersistentState<ShotLayout>('ui.screenshotLayout', 'tiles', isShotLayout);
  // A position in the list, not an id, so that the viewer can step to neighbours. Null while no
  // picture is open.
  const [viewed, setViewed] = useState<number | null>(null);
  // An id, unlike the position above, so the question stays with its screenshot when the list is
  // sorted or grows. Only one is asked about at a time.
  const [deleting, setDeleting] = useState<number | null>(null);
  const strip = useRef<HTMLElement>(null);
  // A ref rather than state: it is read only in the effect below, and changing it needs no render.
  const isPasting = useRef(false);
  usePastedImage(strip, () => {
    // Set before the paste starts, so that it is in place by the time adding ends.
    isPasting.current = true;
    list.paste();
  });
  // An image can be pasted from anywhere in the window. Who doesn't see what came of it pastes it again.
  useEffect(() => {
    // The effect runs whenever adding changes. When it turns true this returns and leaves the mark
    // alone; when it turns false after a paste the rest runs. Images that were dropped or browsed
    // for carry no mark and end here.
    if (list.adding || !isPasting.current) return;
    // Cleared at once, or the next image that is dropped would scroll the page too.
    isPasting.current = false;
    const find = (part: string) => strip.current?.querySelector<HTMLElement>(part);
    // A problem goes before the last screenshot: after a failed paste the last one is an older
    // picture and would look like the result.
    const outcome = find('[role=alert]') ?? find('li:last-child');
    if (outcome) showInMiddle(outcome);
  }, [list.adding]);
  // Closes the viewer when its position is gone: with the third of three open, viewed is 2, and
  // once one is deleted the length is 2 as well. Set while rendering, so React renders again
  // before anything is shown. The condition is false on that second pass, which ends the loop.
  if (viewed !== null && viewed >= shots.length) setViewed(null);

  return (
    <section ref={strip} className={classNames(styles.screenshots, className)}>
      <header>
        <h3>Screenshots {shots.length > 0 && <span>({formatNumber(shots.length)})</span>}</h3>
        {shots.length > 0 && (
          <Segmented tight label="Screenshot layout" options={SHOT_LAYOUTS} value={layout} onChange={setLayout} />
        )}
        {shots.length > 1 && (
          <LinkButton icon={ArrowUpDown} className={styles.sort} onClick={() => void list.sortByTime()}>
            Sort by time taken
          </LinkButton>
        )}
      </header>
      {list.notLoaded && <NotLoaded onRetry={list.reload}>The screenshots couldn't be loaded.</NotLoaded>}
      {shots.length > 0 && (
        <ul className={styles[layout]}>
          {shots.map((shot, index) => (
            <li key={shot.id}>
              <button type="button" className={styles.shot} onClick={() => setViewed(index)}>
                <ScreenshotImage fileName={shot.fileName} alt={shotName(shot, index)} loading="lazy" />
              </button>
              <footer>
                <CaptionInput shot={shot} onSave={(caption) => list.saveCaption(shot.id, caption)} />
                {layout === 'tiles' && <span className="muted small">{takenAt(shot.capturedAt)}</span>}
                <IconButton
                  icon={Trash2}
                  label="Delete screenshot"
                  title="Delete screenshot (it waits in Settings → Deleted)"
                  aria-description={shotName(shot, index)}
                  onClick={() => setDeleting(shot.id)}
                />
                {deleting === shot.id && (
                  <Question
                    answer="Delete"
                    cancel="Keep"
                    onAnswer={() => {
                      // The question goes away first, without waiting for the deletion to finish.
                      setDeleting(null);
                      void list.remove(shot.id);
                    }}
                    onCancel={() => setDeleting(null)}
                  >
                    Delete?
                  </Question>
                )}
              </footer>
            </li>
          ))}
        </ul>
      )}
      <DropArea adding={list.adding} onDrop={list.drop} onBrowse={list.browse} />
      {problems.length > 0 && (
        <div role="alert" className={classNames('error', styles.problems)}>
          {problems.map((problem) => (
            <p key={problem}>{problem}</p>
          ))}
        </div>
      )}
      {viewed !== null && (
        <ScreenshotViewer shots={shots} index={viewed} onIndexChange={setViewed} onClose={() => setViewed(null)} />
      )}
    </section>
  );
}
