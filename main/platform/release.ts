import { createHash, createPublicKey, sign, verify } from 'node:crypto';
import { isRecord, isText } from '../../shared/values/checks';

/** Where an installed program finds its updates, and the key that signs them. */
export type UpdateFeed = { address: string; publicKey: string };

/** One release as the update feed names it. */
export type Release = { version: string; installer: string; sha512: string; signature: string };

/** The feed's entry for an installer, which stands beside the feed under the name given; `key` is the private key. */
export function signRelease(version: string, installer: string, bytes: Uint8Array, key: string): Release {
  const sha512 = checksum(bytes);
  return { version, installer, sha512, signature: sign(null, signedPart(version, sha512), key).toString('base64') };
}

/** Reads the feed's entry; refuses one that the feed's key has not signed. */
export function readRelease(value: unknown, feed: UpdateFeed): Release {
  if (!isRecord(value)) throw new Error('The update feed is not readable');
  const { version, installer, sha512, signature } = value;
  if (!isText(version) || !isText(installer) || !isText(sha512) || !isText(signature) || !VERSION.test(version)) {
    throw new Error('The update feed is not readable');
  }
  if (!verify(null, signedPart(version, sha512), createPublicKey(feed.publicKey), Buffer.from(signature, 'base64'))) {
    throw new Error('The update feed is not signed with the right key');
  }
  return { version, installer: new URL(installer, feed.address).href, sha512, signature };
}

export function checksum(bytes: Uint8Array): string {
  return createHash('sha512').update(bytes).digest('hex');
}

function signedPart(version: string, sha512: string): Uint8Array {
  return Buffer.from(`${version}\n${sha512}`);
}

const VERSION = /^\d+(\.\d+)*$/;
