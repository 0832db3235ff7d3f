import { useState } from 'react';
import type { MediaState } from '../../../shared/settings/media';
import { formatFileSize, plural } from '../../../shared/values/format';
import { Button } from '../../kit/buttons/Button';
import { Question } from '../../kit/dialogs/Question';
import { SettingHelp } from '../../kit/rows/SettingHelp';
import { SettingRow } from '../../kit/rows/SettingRow';
import { CardLine } from '../rows/CardLine';

type UnattachedFilesProps = { media: MediaState; busy: boolean; onRemove: () => Promise<void> };

/** Image files that no trade or session uses, and a way to remove them. */
export function UnattachedFiles({ media, busy, onRemove }: UnattachedFilesProps) {
  const [asking, setAsking] = useState(false);
  const { files, bytes } = media.unattached;
  const size = formatFileSize(bytes);
  const [other] = media.others;
  const canRemove = files > 0 && other === undefined;
  return (
    <>
      <SettingRow
        label="Unattached files"
        help={`${
          files === 0
            ? 'None. Every file is used by a trade or session.'
            : `${plural(files, 'file')} (${size}) no trade or session uses, e.g. left from screenshots you removed.`
        } Screenshots of trades removed for good from Deleted are removed with them.`}
        below={
          files > 0 &&
          other !== undefined && (
            <SettingHelp>
              They can't be removed here: another journal keeps its screenshots in this folder too. If it no longer
              does, delete “{other}” there.
            </SettingHelp>
          )
        }
      >
        {canRemove && <Button onClick={() => setAsking(true)}>Remove…</Button>}
      </SettingRow>
      {canRemove && asking && (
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
