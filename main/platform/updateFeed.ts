import { join } from 'node:path';
import { isText } from '../../shared/values/checks';
import { PROGRAM_FOLDER } from './programFiles';
import { readJsonRecord } from './readJsonRecord';
import type { UpdateFeed } from './release';

/** The feed that an installed program carries in "update-feed.json"; a checkout has none. */
export function readUpdateFeed(folder = PROGRAM_FOLDER): UpdateFeed | null {
  const stored = readJsonRecord(join(folder, 'update-feed.json'));
  if (!isText(stored?.address) || !isText(stored.publicKey)) return null;
  return { address: stored.address, publicKey: stored.publicKey };
}
