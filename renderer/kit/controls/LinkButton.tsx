import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { classNames } from './classNames';
import styles from './LinkButton.module.css';

type LinkButtonProps = ComponentProps<'button'> & { icon?: LucideIcon; danger?: boolean };

/** An action in the flow of text: as wide as its words. */
export function LinkButton({ icon: Icon, danger = false, className, children, ...rest }: LinkButtonProps) {
  return (
    <button type="button" {...rest} className={classNames(styles.link, danger && styles.danger, className)}>
      {Icon && <Icon aria-hidden />}
      {children}
    </button>
  );
}
