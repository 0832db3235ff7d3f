import { Eye, EyeOff } from 'lucide-react';
import { IconButton } from '../buttons/IconButton';
import styles from './PaneToggle.module.css';

type PaneToggleProps = {
  label: string;
  hidden: boolean;
  onChange: (hidden: boolean) => void;
};

/** Hides or shows one box or one figure while its page is being arranged. */
export function PaneToggle({ label, hidden, onChange }: PaneToggleProps) {
  return (
    <IconButton
      small
      icon={hidden ? EyeOff : Eye}
      label={`${hidden ? 'Show' : 'Hide'} ${label}`}
      aria-pressed={!hidden}
      className={styles.toggle}
      data-holds-box=""
      onClick={() => onChange(!hidden)}
    />
  );
}
