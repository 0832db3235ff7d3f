import type { CSSProperties } from 'react';
import { classNames } from '../kit/styles/classNames';
import type { MeterFill } from './rooms';

/** A thin bar that shows how much of a limit is left or reached. */
export function Meter({ label, share, tone }: MeterFill & { label: string }) {
  const style: CSSProperties & { '--share': string } = { '--share': `${share * 100}%` };
  return (
    // biome-ignore lint/a11y/useSemanticElements: the browser's own meter can't take the page's colours
    <span
      role="meter"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(share * 100)}
      className={classNames('meter', tone)}
      style={style}
    />
  );
}
