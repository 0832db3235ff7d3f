import type { MediaFolderResult } from '../../../shared/settings/media';
import { plural } from '../../../shared/values/format';

export type MediaMessage = { text: string; failed: boolean };

/** What came of moving the screenshots; `wasFound` says whether the card had shown the folder they lay in as there. */
export function moveMessage(result: MediaFolderResult, wasFound: boolean): MediaMessage {
  if (!result.ok) return { text: result.message, failed: true };
  if (!wasFound && result.moved === 0) {
    return { text: "The old screenshots folder can't be found, so its screenshots were not moved.", failed: true };
  }
  const moved = plural(result.moved, 'screenshot');
  return { text: `Moved ${moved}. Every one is still attached to its trade or session.`, failed: false };
}
