import { readdir } from 'node:fs/promises';

/** The names in a folder; none when it is missing or can't be listed. */
export async function namesIn(folder: string): Promise<string[]> {
  try {
    return await readdir(folder);
  } catch {
    return [];
  }
}
