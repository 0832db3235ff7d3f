const ALLOWED_PROTOCOLS: readonly string[] = ['https:', 'http:', 'mailto:'];

/** True for a link that may be handed to the system, which opens it in the default browser or mail program. */
export function isSafeExternalUrl(url: string): boolean {
  return URL.canParse(url) && ALLOWED_PROTOCOLS.includes(new URL(url).protocol);
}
