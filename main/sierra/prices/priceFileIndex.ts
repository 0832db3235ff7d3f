import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { parseSymbol, twinOf } from '../../../shared/trades/contracts';
import { addToGroup } from '../../../shared/values/groupBy';
import { isNotFound } from '../files/readTextFile';
import { contractKey, otherMonths, rootOfKey } from './contractKey';

/** The price files of each contract month, by its key. */
export type PriceFileIndex = Map<string, string[]>;

/** The price files of all folders; those of an earlier folder come first. */
export async function indexPriceFolders(folders: readonly string[]): Promise<PriceFileIndex> {
  const index: PriceFileIndex = new Map();
  for (const folder of folders) {
    for (const name of await namesIn(folder)) {
      const key = contractKeyOfFile(name);
      if (key !== undefined) addToGroup(index, key, join(folder, name));
    }
  }
  return index;
}

async function namesIn(folder: string): Promise<string[]> {
  try {
    return await readdir(folder);
  } catch (error) {
    if (isNotFound(error)) return [];
    throw error;
  }
}

const PRICE_FILE = /^([a-z0-9]+)(?:[._\- ].*)?\.scid$/i;

/** ESZ24-CME.scid, ESZ4.scid and esz24_1.scid all hold prices of one contract month. */
export function contractKeyOfFile(name: string): string | undefined {
  const contract = PRICE_FILE.exec(name)?.[1];
  return contract === undefined ? undefined : contractKey(contract);
}

/**
 * The files that may hold the prices of a contract, the likeliest first: those of its own month, then the other months
 * of the same products. Whether one really fits shows at its prices.
 */
export function candidateFiles(index: PriceFileIndex, { contract }: { contract: string }): string[] {
  const own = ownMonths(contract);
  const [ownKey] = own;
  if (ownKey === undefined) return [];
  const others = otherMonths(ownKey, own.map(rootOfKey), index.keys()).filter((key) => !own.includes(key));
  return filesOfMonths(index, [...own, ...others]);
}

export function filesOfMonths(index: PriceFileIndex, keys: readonly string[]): string[] {
  return keys.flatMap((key) => index.get(key) ?? []);
}

/** The keys of a contract and of its micro or full-size twin. */
export function ownMonths(contract: string): string[] {
  const { root, expiry } = parseSymbol(contract);
  const ownKey = contractKey(contract);
  if (root === undefined || expiry === undefined || ownKey === undefined) return [];
  const twin = twinOf(root);
  const twinKey = twin === undefined ? undefined : contractKey(`${twin}${expiry}`);
  return twinKey === undefined ? [ownKey] : [ownKey, twinKey];
}

export function isOfOwnMonth(fileName: string, contract: string): boolean {
  const key = contractKeyOfFile(fileName);
  return key !== undefined && ownMonths(contract).includes(key);
}
