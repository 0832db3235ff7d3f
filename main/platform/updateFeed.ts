import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { isRecord, isText } from '../../shared/values/checks';
import { PROGRAM_FOLDER } from './programFiles';
import type { UpdateFeed } from './release';

/** The feed that an installed program carries in "update-feed.json"; a checkout has none. */
export function readUpdateFeed(folder = PROGRAM_FOLDER): UpdateFeed | null {
  let stored: unknown;
  try {
    stored = JSON.parse(readFileSync(join(folder, 'update-feed.json'), 'utf8'));
  } catch {
    return null;
  }
  if (!isRecord(stored) || !isText(stored.address) || !isText(stored.publicKey)) return null;
  return { address: stored.address, publicKey: stored.publicKey };
}
