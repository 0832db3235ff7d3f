/*
 * Shows a round button whose menu either opens the form for a new trade or runs the page's own
 * customize action. The menu hook holds whether the menu is open, and the component itself keeps
 * only whether the form is. The form is rendered beside the menu's holder, not inside the menu, so
 * it stays when the menu closes.
 */
import { CalendarCog, LayoutDashboard, Plus, SquarePen } from 'lucide-react';
import { useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { wantsLessMotion } from '../../kit/display/lessMotion';
import { startHere } from '../../kit/focus/startHere';
import { ContextMenuItem } from '../../kit/menus/ContextMenuItem';
import menuStyles from '../../kit/menus/Menu.module.css';
import { useMenuButton } from '../../kit/menus/useMenuButton';
import { classNames } from '../../kit/styles/classNames';
import styles from './AddTradeButton.module.css';
import { TradeFormDialog } from './TradeFormDialog';

type AddTradeButtonProps = {
  /** The page that the menu's second entry customizes. */
  customizes: 'dashboard' | 'calendar';
  /** Null while that page has no trades to show. */
  onCustomize: (() => void) | null;
  onAdded: (trade: StoredTrade) => void;
};

/**
 * Shrinks, overshoots, dips and settles at full size. The offsets are shares of the eased
 * progress, not of the 500 ms.
 */
const SPRING = [{ scale: 0.86 }, { scale: 1.14, offset: 0.4 }, { scale: 0.97, offset: 0.7 }, { scale: 1 }];
/**
 * The last control value is above 1, so the progress runs a little past the end and the button
 * grows slightly beyond full size before it rests.
 */
const SPRING_TIMING = { duration: 500, easing: 'cubic-bezier(0.2, 0.9, 0.3, 1.25)' };

/** The round button over every page, with what a trader starts from anywhere. */
export function AddTradeButton({ onCustomize, customizes, onAdded }: AddTradeButtonProps) {
  const { isOpen, close, holder, handlers, buttonProps } = useMenuButton<HTMLElement>();
  const [adding, setAdding] = useState(false);
  // Wraps a menu entry's action so that the menu is told to close first and the action runs after
  // it.
  const closeFor = (action: () => void) => () => {
    close();
    action();
  };

  return (
    <>
      {isOpen && <div className={styles.backdrop} />}
      <aside ref={holder} data-under-popups className={styles.holder} {...handlers}>
        {isOpen && (
          <div
            ref={startAtFirst}
            role="menu"
            aria-label="Quick actions"
            className={classNames(menuStyles.menu, styles.menu)}
          >
            <ContextMenuItem icon={SquarePen} onSelect={closeFor(() => setAdding(true))}>
              Add trade
            </ContextMenuItem>
            <ContextMenuItem
              icon={customizes === 'calendar' ? CalendarCog : LayoutDashboard}
              disabled={!onCustomize}
              title={onCustomize ? undefined : `The ${customizes} has no trades to show now`}
              onSelect={closeFor(() => onCustomize?.())}
            >
              Customize {customizes}
            </ContextMenuItem>
          </div>
        )}
        <button
          {...buttonProps}
          type="button"
          className={styles.add}
          title={`Add a trade or customize the ${customizes}`}
          aria-label={`Quick actions: add a trade or customize the ${customizes}`}
          onClick={({ currentTarget }) => {
            spring(currentTarget);
            // Has to be called by hand: this onClick stands after the spread of buttonProps and so
            // replaces the hook's own.
            buttonProps.onClick();
          }}
        >
          <Plus aria-hidden />
        </button>
      </aside>
      {adding && <TradeFormDialog onSaved={onAdded} onClose={() => setAdding(false)} />}
    </>
  );
}

function spring(button: HTMLElement): void {
  if (!wantsLessMotion()) button.animate(SPRING, SPRING_TIMING);
}

/**
 * A ref callback: React calls it with the menu when it appears and with null when it goes. Being
 * defined outside the component it stays the same function, so a new render doesn't move the focus
 * again.
 */
function startAtFirst(menu: HTMLElement | null): void {
  startHere(menu?.querySelector('button') ?? null);
}
