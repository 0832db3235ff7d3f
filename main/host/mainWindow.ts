import type { DesktopHost, OpenedWindow } from '../platform/desktopHost';
import { inMiddle } from '../platform/windowPlaces';
import type { BridgeServer } from './bridgeServer';
import { DEFAULT_PLACEMENT, MINIMUM_SIZE, onScreen, readState, saveState } from './windowState';

/** Opens the program's window where it stood last, and keeps that place for the next time. */
export async function createMainWindow(host: DesktopHost, bridge: BridgeServer): Promise<OpenedWindow> {
  const { data } = host.folders;
  const placement = readState(data) ?? DEFAULT_PLACEMENT;
  const window = await host.openWindow({
    placement,
    minimumSize: MINIMUM_SIZE,
    request: bridge.answer,
    message: bridge.take,
    pageLoads: bridge.pageLoads,
    placed: (now) => saveState(data, now),
  });
  void bringOnScreen(window).catch((error) => {
    if (window.isOpen()) console.error('Placing the window failed', error);
  });
  return window;

  // Only the open window can tell which displays there are.
  async function bringOnScreen({ workAreas, place }: OpenedWindow): Promise<void> {
    if (placement.position === null) return;
    const areas = await workAreas();
    const [main] = areas;
    if (main && !onScreen(placement, areas)) await place({ ...placement, ...inMiddle(main, DEFAULT_PLACEMENT.size) });
  }
}
