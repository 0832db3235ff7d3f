import { useEffect, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { RUN_SETUP_EVENT } from '../runSetup';

/** Whether the setup is to be shown: by itself on a journal that has never been set up, and whenever it is asked for. */
export function useSetupWizard() {
  const [isOpen, setOpen] = useState(false);

  useEffect(() => {
    const open = () => setOpen(true);
    window.addEventListener(RUN_SETUP_EVENT, open);
    void kestrune.isSetupDone().then((done) => {
      if (!done) open();
    });
    return () => window.removeEventListener(RUN_SETUP_EVENT, open);
  }, []);
  return { isOpen, close: () => setOpen(false) };
}
