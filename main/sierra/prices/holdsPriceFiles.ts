import { readdir } from 'node:fs/promises';

/** Whether these are Sierra Chart's price files; a folder that can't be read holds none. */
export async function holdsPriceFiles(folder: string): Promise<boolean> {
  const names = await readdir(folder).catch((): string[] => []);
  return names.some((name) => name.toLowerCase().endsWith('.scid'));
}
