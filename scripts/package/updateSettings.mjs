import { createPrivateKey } from 'node:crypto';

/**
 * What is wrong with the two variables that tell an installed Kestrune where it finds its updates, in a sentence; null
 * when they are right, or both missing.
 */
export function updateProblem({ KESTRUNE_FEED_ADDRESS: address, KESTRUNE_SIGNING_KEY: key }) {
  if (!address && !key) return null;
  if (!address) return 'KESTRUNE_SIGNING_KEY is set, but KESTRUNE_FEED_ADDRESS is not: updates need both.';
  if (!key) return 'KESTRUNE_FEED_ADDRESS is set, but KESTRUNE_SIGNING_KEY is not: updates need both.';
  if (!URL.canParse(address) || new URL(address).protocol !== 'https:') {
    return 'KESTRUNE_FEED_ADDRESS must be a whole web address that begins with https.';
  }
  if (!signs(key)) return 'KESTRUNE_SIGNING_KEY must be the text of a private ed25519 key, not the name of its file.';
  return null;
}

function signs(key) {
  try {
    return createPrivateKey(key).asymmetricKeyType === 'ed25519';
  } catch {
    return false;
  }
}
