import type { ComponentProps } from 'react';
import { classNames } from '../../kit/styles/classNames';
import styles from './OpenFigure.module.css';

/** A large figure with its label and side facts, which opens the trades behind it. */
export function OpenFigure({ className, ...rest }: ComponentProps<'button'>) {
  return <button type="button" {...rest} className={classNames(styles.figure, className)} />;
}
