import { namesIn } from '../files/namesIn';

/** Whether these are Sierra Chart's price files; a folder that can't be read holds none. */
export async function holdsPriceFiles(folder: string): Promise<boolean> {
  return (await namesIn(folder)).some((name) => name.toLowerCase().endsWith('.scid'));
}
