import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { classNames } from '../styles/classNames';
import styles from './Button.module.css';

type IconButtonProps = Omit<ComponentProps<'button'>, 'children' | 'aria-label'> & {
  icon: LucideIcon;
  /** Its name for screen readers, and its tooltip when `title` says nothing else. */
  label: string;
  /** For the heads of cards and legends. */
  small?: boolean;
};

export function IconButton({ icon: Icon, label, small = false, className, ...rest }: IconButtonProps) {
  return (
    <button
      type="button"
      title={label}
      {...rest}
      aria-label={label}
      className={classNames(styles.iconButton, small && styles.small, className)}
    >
      <Icon aria-hidden />
    </button>
  );
}
