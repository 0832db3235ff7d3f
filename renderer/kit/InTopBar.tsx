import { createContext, type ReactNode, useContext } from 'react';
import { createPortal } from 'react-dom';

/** The part of the top bar that takes controls of pages; null until the bar exists. */
export const TopBarSlotContext = createContext<HTMLElement | null>(null);

/** Puts its content into the top bar. Contents stand in the order in which their screens were created. */
export function InTopBar({ children }: { children: ReactNode }) {
  const slot = useContext(TopBarSlotContext);
  // The wrapper keeps the place of a screen whose content comes and goes.
  return slot && createPortal(<div style={{ display: 'contents' }}>{children}</div>, slot);
}
