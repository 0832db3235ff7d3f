/*
 * Takes any failure of `stat` for absence, also a path that may not be looked at.
 */
import { stat } from 'node:fs/promises';

export async function exists(path: string): Promise<boolean> {
  try {
    await stat(path);
    return true;
  } catch {
    return false;
  }
}
