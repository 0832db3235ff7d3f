import { isHeld } from '../platform/fileSteps';
import { pause } from '../platform/pause';
import type { Journal } from '../store/database';
import { isSetupDone } from '../store/settings';

const LOOK_AGAIN_MS = 500;

/** Does something once the setup is finished or skipped, or there are trades; nothing when the journal is closed before. */
export async function onceSetUp(journal: Journal, next: () => void): Promise<void> {
  while (isNew(journal)) await pause(LOOK_AGAIN_MS);
  if (journal.open) next();
}

/** A damaged journal can't tell, but it isn't new. */
function isNew(journal: Journal): boolean {
  try {
    return !isSetupDone(journal);
  } catch (error) {
    return isHeld(error);
  }
}
