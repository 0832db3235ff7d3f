import { stat } from 'node:fs/promises';
import { patientLook } from './patientLook';

/** Whether a folder is there, and answers. */
export const isThere = patientLook(exists, false);

export async function exists(path: string): Promise<boolean> {
  try {
    await stat(path);
    return true;
  } catch {
    return false;
  }
}
