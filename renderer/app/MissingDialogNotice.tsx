import { useEffect, useState } from 'react';
import { kestrune } from '../../bridge/client';
import { Notice } from '../kit/messages/Notice';

/** Says that the system refused to show a dialog which the trader asked for. */
export function MissingDialogNotice() {
  const [isShown, setShown] = useState(false);
  useEffect(() => kestrune.onDialogMissing(() => setShown(true)), []);
  if (!isShown) return null;
  return (
    <Notice ok={false} onClose={() => setShown(false)}>
      Windows didn't show the dialog. A virus scanner or your company's rules may forbid it; the log tells more.
    </Notice>
  );
}
