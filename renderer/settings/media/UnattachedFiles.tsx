import { useState } from 'react';
import type { MediaState } from '../../../shared/settings/media';
import { formatFileSize, plural } from '../../../shared/values/format';
import { Button } from '../../kit/buttons/Button';
import { Question } from '../../kit/dialogs/Question';
import { SettingRow } from '../../kit/rows/SettingRow';
import { CardLine } from '../rows/CardLine';

type UnattachedFilesProps = { unattached: MediaState['unattached']; busy: boolean; onRemove: () => Promise<void> };

/** Image files that no trade or session uses, and a way to remove them. */
export function UnattachedFiles({ unattached: { files, bytes }, busy, onRemove }: UnattachedFilesProps) {
  const [asking, setAsking] = useState(false);
  const size = formatFileSize(bytes);
  return (
    <>
      <SettingRow
        label="Unattached files"
        help={`${
          files === 0
            ? 'None. Every file is used by a trade or session.'
            : `${plural(files, 'file')} (${size}) no trade or session uses, e.g. left from screenshots you removed.`
        } Screenshots of trades removed for good from Deleted are removed with them.`}
      >
        {files > 0 && !asking && <Button onClick={() => setAsking(true)}>Remove…</Button>}
      </SettingRow>
      {files > 0 && asking && (
        <CardLine>
          <Question
            answer="Remove"
            disabled={busy}
            onAnswer={async () => {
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
