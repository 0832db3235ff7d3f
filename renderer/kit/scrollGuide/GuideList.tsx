/*
 * Draws the guide's list of targets, grouped under headings, and puts it beside the scroll bar's
 * thumb. The place comes in measured from the parent; the only thing worked out here is the top
 * edge, which needs the list's own height once it is in the page. A click hands the target back
 * through `onJump`, and the parent scrolls and closes.
 */
import type { ComponentProps } from 'react';
import { groupBy } from '../../../shared/values/groupBy';
import { classNames } from '../styles/classNames';
import type { GuideTarget } from './guideTargets';
import styles from './ScrollGuide.module.css';
import type { GuidePlace } from './useGuidePlace';

type GuideListProps = ComponentProps<'nav'> & {
  label: string;
  place: GuidePlace;
  /** Opened by keyboard, it is where the focus goes on. */
  takesFocus: boolean;
  onJump: (target: GuideTarget) => void;
};

const MARGIN = 12;

/** Every box of the page under its heading, beside the scroll bar's thumb. */
export function GuideList({ label, place, takesFocus, onJump, ...events }: GuideListProps) {
  const { targets, current, top, areaTop, areaBottom, right } = place;

  // React calls this with null as the list goes. Otherwise the list is centred on the thumb and
  // then kept inside the area: with `top` 550, a height of 200 and `areaBottom` 600, the centred
  // 450 gives way to 388.
  function settle(list: HTMLElement | null): void {
    if (!list) return;
    const height = list.offsetHeight;
    const wanted = Math.min(top - height / 2, areaBottom - MARGIN - height);
    // The upper limit is applied last, so it wins when both can't be kept.
    list.style.top = `${Math.max(areaTop + MARGIN, wanted)}px`;
    // This runs again at each drawing. Without the second check, scrolling would pull the focus
    // back from the button the user has moved to.
    if (!takesFocus || list.contains(document.activeElement)) return;
    const first = list.querySelector<HTMLElement>('[aria-current]') ?? list.querySelector('button');
    first?.focus();
  }

  return (
    <nav
      {...events}
      // Placed at each drawing, since it follows the thumb while the page scrolls.
      ref={(list) => settle(list)}
      aria-label={label}
      className={classNames('floats', styles.list)}
      style={{ right, maxHeight: areaBottom - areaTop - 2 * MARGIN }}
    >
      {[...groupBy(targets, ({ group }) => group)].map(([group, inside]) => (
        <section key={group} aria-label={group}>
          <h3>{group}</h3>
          {inside.map((target) => (
            <button
              key={target.name}
              type="button"
              aria-current={current.includes(target) || undefined}
              onClick={() => onJump(target)}
            >
              {target.name}
            </button>
          ))}
        </section>
      ))}
    </nav>
  );
}
