import type { ReactNode } from 'react';
import { LinkButton } from '../buttons/LinkButton';
import { classNames } from '../styles/classNames';

type NotLoadedProps = { children: ReactNode; onRetry: () => void; className?: string };

/** Stands where a part of a page couldn't be read, and asks for it again. */
export function NotLoaded({ children, onRetry, className }: NotLoadedProps) {
  return (
    <p role="alert" className={classNames('muted', className)}>
      {children} <LinkButton onClick={onRetry}>Try again</LinkButton>
    </p>
  );
}
