import { showOnTop } from '../kit/dialogs/showOnTop';
import styles from './YearHeatmap.module.css';

/** A text over a point of the window. */
export type ShownTip = { text: string; x: number; y: number };

export function DayTip({ text, x, y }: ShownTip) {
  return (
    <div ref={showOnTop} popover="manual" className={styles.tip} style={{ '--x': `${x}px`, top: y }} aria-hidden>
      {text}
    </div>
  );
}
