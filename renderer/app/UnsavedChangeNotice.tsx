import { useEffect, useState } from 'react';
import { Notice } from '../kit/messages/Notice';
import { isLostChange } from './uncaught';

/** Speaks up for every change that failed without a word from where it was made. */
export function UnsavedChangeNotice() {
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    const tell = ({ reason }: PromiseRejectionEvent) => {
      if (isLostChange(reason)) setShown(true);
    };
    window.addEventListener('unhandledrejection', tell);
    return () => window.removeEventListener('unhandledrejection', tell);
  }, []);
  if (!isShown) return null;
  return (
    <Notice ok={false} onClose={() => setShown(false)}>
      That change couldn't be saved.
    </Notice>
  );
}
