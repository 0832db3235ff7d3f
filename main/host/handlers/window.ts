/*
 * Lets the page read and change the window settings, and ask the host whether months come first.
 * Both changes go through `change`, which stores the merged settings, applies them and answers
 * with the state read anew.
 */
import { IPC_CHANNELS } from '../../../bridge/channels';
import type { WindowSettingsState } from '../../../bridge/operations';
import { isSpellCheck, SPELL_CHECK_LANGUAGES, type WindowSettings } from '../../../shared/settings/windowSettings';
import { quietPage } from '../../platform/quietPage';
import { getWindowSettings, setWindowSettings } from '../../store/settings';
import { applyWindowSettings } from '../applyWindowSettings';
import type { Services } from '../services';

export function registerWindowHandlers({ journal, handle, host }: Services): void {
  const state = (): WindowSettingsState => ({
    settings: getWindowSettings(journal),
    languages: [...SPELL_CHECK_LANGUAGES],
  });
  // `changes` overrides only the settings it names; the others keep their stored values.
  async function change(changes: Partial<WindowSettings>): Promise<WindowSettingsState> {
    const before = getWindowSettings(journal);
    // Stored first: a window that closes meanwhile takes no more time than that.
    setWindowSettings(journal, { ...before, ...changes });
    try {
      await applyWindowSettings(journal, host);
    } catch (error) {
      // Without this the journal would keep settings that couldn't be applied. The error still
      // goes on, so the page's request fails.
      setWindowSettings(journal, before);
      throw error;
    }
    return state();
  }

  handle(IPC_CHANNELS.isMonthFirst, async () => {
    await quietPage();
    return host.isMonthFirst();
  });
  handle(IPC_CHANNELS.getWindowSettings, state);
  handle(IPC_CHANNELS.setAlwaysOnTop, (onTop) => {
    // Checked before `change`, which stores whatever it is given.
    if (typeof onTop !== 'boolean') throw new Error('Invalid setting');
    return change({ alwaysOnTop: onTop });
  });
  handle(IPC_CHANNELS.setSpellCheck, (language) => {
    if (!isSpellCheck(language)) throw new Error('Invalid setting');
    return change({ spellCheck: language });
  });
}
