import { useEffect, useState } from 'react';

/** Follows a value after the window has been drawn with it, so that long work doesn't hold up the drawing. */
export function useOnceDrawn<Value>(value: Value): Value | null {
  const [drawn, setDrawn] = useState<Value | null>(null);
  useEffect(() => {
    let timer = 0;
    const frame = requestAnimationFrame(() => {
      timer = window.setTimeout(() => setDrawn(() => value));
    });
    return () => {
      cancelAnimationFrame(frame);
      window.clearTimeout(timer);
    };
  }, [value]);
  return drawn;
}
