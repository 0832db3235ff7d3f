/*
 * Turns the host's displays into numbered entries with whole-number rectangles for the screenshot
 * settings.
 */
import type { DisplayInfo } from '../../../shared/settings/study';
import type { Host } from '../../platform/host';

/** The computer's displays as the screenshot settings name them. */
export async function listDisplays(host: Pick<Host, 'displays'>): Promise<DisplayInfo[]> {
  const displays = await host.displays();
  return displays.map(({ name, primary, bounds }, index) => ({
    number: index + 1,
    label: name,
    primary,
    rect: {
      x: Math.round(bounds.x),
      y: Math.round(bounds.y),
      width: Math.round(bounds.width),
      height: Math.round(bounds.height),
    },
  }));
}
