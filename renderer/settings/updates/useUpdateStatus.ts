import { useEffect, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { UpdateStatus } from '../../../shared/settings/updates';

/** The back end's latest update status. */
export function useUpdateStatus(): UpdateStatus {
  const [status, setStatus] = useState<UpdateStatus>({ state: 'idle' });
  useEffect(() => {
    let isCurrent = true;
    const stop = kestrune.onUpdateStatus((pushed) => {
      // What is pushed is newer than the answer still on its way.
      isCurrent = false;
      setStatus(pushed);
    });
    kestrune.getUpdateStatus().then((answer) => {
      if (isCurrent) setStatus(answer);
    });
    return () => {
      isCurrent = false;
      stop();
    };
  }, []);
  return status;
}
