import type { SetStateAction } from 'react';

/**
 * Sends what stands in a box, which is free for the next text at once. What is refused comes back, unless something else
 * stands there by then.
 */
export async function sendText(
  text: string,
  write: (change: SetStateAction<string>) => void,
  send: (text: string) => boolean | Promise<boolean>,
): Promise<void> {
  write('');
  let isTaken = false;
  try {
    isTaken = await send(text);
  } finally {
    if (!isTaken) write((now) => now || text);
  }
}
