import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { classNames } from '../styles/classNames';
import styles from './Button.module.css';
import { whileBusy } from './whileBusy';

/**
 * `primary` ends a question (one in a dialog or an empty page, none on a page in use), `plain` acts, `quiet` stands by,
 * `danger` removes, `log` is the button that logs a trade.
 */
type ButtonKind = 'plain' | 'primary' | 'quiet' | 'danger' | 'log';

type ButtonProps = ComponentProps<'button'> & {
  kind?: ButtonKind;
  icon?: LucideIcon;
  /** Shows a turning ring in place of the icon and takes no press. */
  busy?: boolean;
};

export function Button({
  kind = 'plain',
  icon: Icon,
  busy = false,
  className,
  children,
  onClick,
  ...rest
}: ButtonProps) {
  return (
    <button type="button" {...rest} className={buttonClass(kind, className)} {...whileBusy(busy, onClick)}>
      {busy ? <i className="spinner" /> : Icon && <Icon aria-hidden />}
      {children}
    </button>
  );
}

/** The look of a button for what has to be another element, or for the button of a `Dropdown`. */
export function buttonClass(kind: ButtonKind = 'plain', extra?: string): string {
  return classNames(styles.button, styles[kind], extra);
}
