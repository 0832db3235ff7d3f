import type { CDPSession, Protocol } from 'puppeteer-core';
import type { WindowOptions, WindowPlacement } from '../host';
import { grownTo, hasRoom, inMiddle, overlap, type WindowPlace, withoutRounding } from '../windowPlaces';
import { ownWorkArea } from './screens';

export type WindowBounds = {
  /** Looks at the window again after the page has told that something changed. */
  refresh(): Promise<void>;
  place(placement: WindowPlacement): Promise<void>;
  bringForward(): Promise<void>;
  current(): WindowPlacement;
};

/**
 * Follows where the window stands. The browser answers the bounds of the moment only, and none once the window
 * closes, so the normal ones are remembered here.
 */
export async function followBounds(
  session: CDPSession,
  { placement, minimumSize, placed }: Pick<WindowOptions, 'placement' | 'minimumSize' | 'placed'>,
): Promise<WindowBounds> {
  const { windowId } = await session.send('Browser.getWindowForTarget');
  let current: WindowPlacement = placement;
  /** Where it stood when it was last seen neither maximised nor full screen, and the work area of its display then. */
  let normal: WindowPlace = placement;
  let normalArea = await ownWorkArea(session);

  const setBounds = (bounds: Protocol.Browser.Bounds) => session.send('Browser.setWindowBounds', { windowId, bounds });

  async function refresh(): Promise<void> {
    const [{ bounds }, area] = await Promise.all([
      session.send('Browser.getWindowBounds', { windowId }),
      ownWorkArea(session),
    ]);
    const { left = 0, top = 0, width = 0, height = 0, windowState = 'normal' } = bounds;
    if (windowState === 'minimized') return;
    const before = current;
    if (windowState === 'normal') {
      const grown = grownTo(minimumSize, { x: left, y: top, width, height }, area);
      normal = withoutRounding(grown, normal);
      normalArea = area;
      current = { ...normal, maximized: false, fullScreen: false };
      const { x, y, ...size } = grown;
      if (size.width !== width || size.height !== height) await setBounds({ left: x, top: y, ...size });
    } else {
      // It may have been moved to another display since, or maximised before it was seen anywhere.
      const fits = normal.position !== null && overlap(normalArea, area) > 0 && hasRoom(area, normal.size, minimumSize);
      const fullScreen = windowState === 'fullscreen';
      // A maximised window that goes full screen comes back maximised.
      const maximized = !fullScreen || before.maximized;
      current = { ...(fits ? normal : inMiddle(area, normal.size)), maximized, fullScreen };
    }
    if (current.fullScreen !== before.fullScreen) placed(current);
  }

  async function place(next: WindowPlacement): Promise<void> {
    await setBounds({ windowState: 'normal' });
    await setBounds({ left: next.position?.x, top: next.position?.y, ...next.size });
    current = next;
    normal = next;
    if (next.maximized) await setBounds({ windowState: 'maximized' });
    if (next.fullScreen) await setBounds({ windowState: 'fullscreen' });
  }

  async function bringForward(): Promise<void> {
    const { bounds } = await session.send('Browser.getWindowBounds', { windowId });
    let { windowState } = bounds;
    if (process.platform === 'win32' && windowState !== 'minimized' && windowState !== 'fullscreen') {
      // Windows lets no program in the background take the front, but it puts a restored window there.
      windowState = 'minimized';
      await setBounds({ windowState });
    }
    if (windowState === 'minimized') await setBounds({ windowState: 'normal' });
    await session.send('Page.bringToFront');
  }

  if (placement.maximized) await setBounds({ windowState: 'maximized' });
  if (placement.fullScreen) await setBounds({ windowState: 'fullscreen' });
  return { refresh, place, bringForward, current: () => current };
}
