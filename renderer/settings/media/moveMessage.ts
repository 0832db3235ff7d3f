import type { MediaFolderResult } from '../../../shared/settings/media';
import { plural } from '../../../shared/values/format';

export type MediaMessage = { text: string; failed: boolean };

/** What came of moving the screenshots; `wasFound` says whether the card had shown the folder they lay in as there. */
export function moveMessage(result: MediaFolderResult, wasFound: boolean): MediaMessage {
  if (!result.ok) return { text: result.message, failed: true };
  const moved = `Moved ${plural(result.moved, 'screenshot')}.`;
  const { files, folder } = result.left;
  if (files > 0) {
    const left = plural(files, "screenshot couldn't be read and is", "screenshots couldn't be read and are");
    return { text: `${moved} ${left} still in ${folder}.`, failed: true };
  }
  // The new place may have them all: a drive can come back under another letter.
  if (result.state.missing === 0) {
    return { text: `${moved} Every one is still attached to its trade or session.`, failed: false };
  }
  if (wasFound || result.moved > 0) return { text: moved, failed: false };
  return { text: "The old screenshots folder can't be found, so its screenshots were not moved.", failed: true };
}
