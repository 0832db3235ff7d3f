import { useEffect, useState } from 'react';
import { kestrune } from '../../bridge/client';
import { saveTexts } from '../kit/fields/autosavedText';
import { Notice } from '../kit/messages/Notice';

/** Names the cause beside whatever couldn't be saved, as long as there is no room for it. */
export function FullDriveNotice() {
  const [isShown, setShown] = useState(false);
  useEffect(
    () =>
      kestrune.onDriveFull((isFull) => {
        setShown(isFull);
        if (!isFull) saveTexts();
      }),
    [],
  );
  if (!isShown) return null;
  return (
    <Notice ok={false} onClose={() => setShown(false)}>
      The drive that holds your journal is full. Make room on it, then try again.
    </Notice>
  );
}
