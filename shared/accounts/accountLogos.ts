import { isRecord, isText } from '../values/checks';

/** Pictures as data URLs, by account name. */
export type AccountLogos = Record<string, string>;

const MAX_LOGO_LENGTH = 400_000;
const LOGO_PATTERN = /^data:image\/(png|jpeg|webp);base64,[A-Za-z0-9+/]+=*$/;

export function isLogo(value: unknown): value is string {
  return isText(value, MAX_LOGO_LENGTH) && LOGO_PATTERN.test(value);
}

/** Reads the stored map, leaving out what is no logo. */
export function readAccountLogos(value: unknown): AccountLogos {
  if (!isRecord(value)) return {};
  const logos = Object.entries(value).filter((entry): entry is [string, string] => isLogo(entry[1]));
  return Object.fromEntries(logos);
}
