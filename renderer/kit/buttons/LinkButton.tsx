/*
 * Renders a button styled as a link, whose `busy` state swaps the click handler through
 * `whileBusy`.
 */
import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { classNames } from '../styles/classNames';
import styles from './LinkButton.module.css';
import { whileBusy } from './whileBusy';

type LinkButtonProps = ComponentProps<'button'> & {
  icon?: LucideIcon;
  danger?: boolean;
  /** Takes no press. */
  busy?: boolean;
};

/** An action in the flow of text: as wide as its words. */
export function LinkButton(props: LinkButtonProps) {
  // `onClick` is taken out of `rest` so that it reaches the button only through `whileBusy`; a
  // `type` left in `rest` replaces the default `button`.
  const { icon: Icon, danger = false, busy = false, className, children, onClick, ...rest } = props;
  return (
    <button
      type="button"
      {...rest}
      className={classNames(styles.link, danger && styles.danger, className)}
      {...whileBusy(busy, onClick)}
    >
      {Icon && <Icon aria-hidden />}
      {children}
    </button>
  );
}
