/*
 * Reads the stored window settings and hands them to the host one after the other.
 */
import type { WindowSettings } from '../../shared/settings/windowSettings';
import type { Host } from '../platform/host';
import type { Journal } from '../store/database';
import { getWindowSettings } from '../store/settings';

/** Brings the window in line with the stored settings, and answers them. */
export async function applyWindowSettings(journal: Journal, host: Host): Promise<WindowSettings> {
  const settings = getWindowSettings(journal);
  await host.setAlwaysOnTop(settings.alwaysOnTop);
  // A failure here is only logged, and the stored choice is still answered; one in the step before
  // rejects the call.
  try {
    await host.setSpellCheck(settings.spellCheck);
  } catch (error) {
    console.error('Spell-check language not available', error);
  }
  return settings;
}
