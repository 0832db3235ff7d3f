/*
 * Tells how many image files nothing uses and offers to delete them after a question. The button
 * only opens the question, and the deleting itself is left to onRemove from the card. A folder
 * shared with another journal gets an explanation in place of the button.
 */
import { useState } from 'react';
import type { MediaState } from '../../../shared/settings/media';
import { formatFileSize, plural } from '../../../shared/values/format';
import { Button } from '../../kit/buttons/Button';
import { Question } from '../../kit/dialogs/Question';
import { SettingRow } from '../../kit/rows/SettingRow';
import { CardLine } from '../rows/CardLine';

type UnattachedFilesProps = { media: MediaState; busy: boolean; onRemove: () => Promise<void> };

/** Image files that no trade or session uses, and a way to remove them. */
export function UnattachedFiles({ media, busy, onRemove }: UnattachedFilesProps) {
  const [asking, setAsking] = useState(false);
  const { files, bytes } = media.unattached;
  const size = formatFileSize(bytes);
  // Files in a shared folder may belong to the other journal. With 4 files and one entry in
  // others, the text still tells of the 4, but there is no button. The question needs this too, so
  // it disappears once the count falls to 0.
  const canRemove = files > 0 && media.others.length === 0;
  return (
    <>
      <SettingRow label="Unattached files" help={unattachedText(media)}>
        {canRemove && <Button onClick={() => setAsking(true)}>Remove…</Button>}
      </SettingRow>
      {canRemove && asking && (
        <CardLine>
          <Question
            answer="Remove"
            disabled={busy}
            onAnswer={async () => {
              // The question stays open, disabled by busy, until the removal has ended. If that
              // fails, the next line isn't reached and the question remains.
              await onRemove();
              setAsking(false);
            }}
            onCancel={() => setAsking(false)}
          >
            Remove {plural(files, 'unattached file')} ({size}) for good? This can't be undone.
          </Question>
        </CardLine>
      )}
    </>
  );
}

/**
 * Only the first entry of others is taken, as an example to name. It is undefined when the list is
 * empty, which is how the folder is known to be unshared.
 */
function unattachedText({ unattached: { files, bytes }, missing, others: [other] }: MediaState): string {
  // The second sentence is held back while screenshots are missing: 0 files with 2 missing gives
  // just "None."
  const none = `None.${missing === 0 ? ' Every file is used by a trade or session.' : ''}`;
  // Left without its verb on purpose: a shared folder ends it with "of this journal uses", an
  // unshared one with "uses" and an example.
  const found = `${plural(files, 'file')} (${formatFileSize(bytes)}) no trade or session`;
  if (other !== undefined) {
    const shared = `Another journal keeps its screenshots here too, so they can't be removed. If it no longer does, delete “${other}” in the folder.`;
    return files === 0 ? none : `${found} of this journal uses. ${shared}`;
  }
  const state = files === 0 ? none : `${found} uses, e.g. left from screenshots you removed.`;
  return `${state} Screenshots of trades removed for good from Deleted are removed with them.`;
}
