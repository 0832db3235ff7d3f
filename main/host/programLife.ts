import type { DesktopHost, OpenedWindow } from '../platform/desktopHost';
import type { CopyRequests } from '../platform/singleCopy';
import { backupsDone } from './backups/backupTurn';

/** Null when the trader has closed it before it showed the page. */
type ShownWindow = Pick<OpenedWindow, 'closed'> | null;

type ProgramLife = CopyRequests & {
  /** Resolves when the program is to end, after this window or one that was opened since. */
  over(window: ShownWindow, openAgain: () => Promise<ShownWindow>): Promise<void>;
};

/**
 * The program lives as long as its window, and then until the backup under way is whole. Started once more meanwhile,
 * it opens its window again; asked to end, it waits for no backup.
 */
export function programLife(host: Pick<DesktopHost, 'showWindow' | 'closeWindow'>): ProgramLife {
  let end = () => {};
  let start = () => {};
  const ended = new Promise<'end'>((resolve) => {
    end = () => resolve('end');
  });

  async function over(window: ShownWindow, openAgain: () => Promise<ShownWindow>): Promise<void> {
    const started = new Promise<'start'>((resolve) => {
      start = () => resolve('start');
    });
    await window?.closed;
    const next = await Promise.race([ended, started, backupsDone()]);
    if (next === 'start') await over(await openAgain(), openAgain);
  }

  return {
    // Without a window it fails, and also with one that is just closing.
    show: () => host.showWindow().catch(() => start()),
    end() {
      end();
      return host.closeWindow();
    },
    over,
  };
}
