import type { ReactNode } from 'react';
import { classNames } from './classNames';
import { LinkButton } from './LinkButton';

type NotLoadedProps = { children: ReactNode; onRetry: () => void; className?: string };

/** Stands where a part of a page couldn't be read, and asks for it again. */
export function NotLoaded({ children, onRetry, className }: NotLoadedProps) {
  return (
    <p role="alert" className={classNames('muted', className)}>
      {children} <LinkButton onClick={onRetry}>Try again</LinkButton>
    </p>
  );
}
