import type { ReactNode } from 'react';
import { classNames } from '../styles/classNames';
import { TickBox, type TickBoxProps } from './TickBox';
import styles from './TickLine.module.css';

type TickLineProps = TickBoxProps & { children: ReactNode };

/** A tick box with its words, which tick it too. */
export function TickLine({ children, className, ...box }: TickLineProps) {
  return (
    <label className={classNames(styles.line, className)}>
      <TickBox {...box} />
      <span>{children}</span>
    </label>
  );
}
