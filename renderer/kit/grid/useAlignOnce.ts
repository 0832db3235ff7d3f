import { useEffect, useRef, useState } from 'react';

/** How long an alignment waits for content that has no height yet. */
const WAIT_MS = 1500;

type AlignOnce = {
  /** Each new number asks once; 0 asks for nothing. */
  request: number;
  /** Whether every box that follows its content has been measured as it stands now. */
  ready: boolean;
  onAlign: () => void;
};

/** Carries out each request to line up the boxes once: when they have been measured, or after a moment without that. */
export function useAlignOnce({ request, ready, onAlign }: AlignOnce): void {
  const handled = useRef(0);
  const [waitedFor, setWaitedFor] = useState(0);

  useEffect(() => {
    if (request === 0) return;
    const timer = setTimeout(() => setWaitedFor(request), WAIT_MS);
    return () => clearTimeout(timer);
  }, [request]);

  useEffect(() => {
    if (request === 0 || request === handled.current || (!ready && request !== waitedFor)) return;
    handled.current = request;
    onAlign();
  }, [request, ready, waitedFor, onAlign]);
}
