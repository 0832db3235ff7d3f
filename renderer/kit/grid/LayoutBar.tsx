import { Eye, EyeOff, GripVertical, RotateCcw } from 'lucide-react';
import { Button } from '../buttons/Button';
import styles from './LayoutBar.module.css';

type LayoutBarProps = {
  /** The page's name: "Dashboard" or "Calendar". */
  name: string;
  /** Null while there is nothing to put back. */
  onReset: (() => void) | null;
  onDone: () => void;
};

/** Stands over the page while its boxes are being arranged. */
export function LayoutBar({ name, onReset, onDone }: LayoutBarProps) {
  return (
    <div role="toolbar" aria-label={`Customize the ${name}`} className={styles.bar}>
      <ul className={styles.howTo}>
        <li>
          <GripVertical aria-hidden />
          Drag to move; drag an edge to resize
        </li>
        <li>
          <Eye aria-hidden />
          Shown
        </li>
        <li>
          <EyeOff aria-hidden />
          Hidden
        </li>
      </ul>
      <Button
        kind="quiet"
        icon={RotateCcw}
        title={onReset ? `Put the ${name} back as it came` : `The ${name} is as it came`}
        disabled={onReset === null}
        onClick={onReset ?? undefined}
      >
        Reset
      </Button>
      <Button onClick={onDone}>Done</Button>
    </div>
  );
}
