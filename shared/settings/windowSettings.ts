import { isRecord } from '../values/checks';

export type WindowSettings = {
  /** Keeps every window of the program above others, such as Sierra Chart's. */
  alwaysOnTop: boolean;
  /** "off", or the tag of the language that typed text is checked in. */
  spellCheck: string;
};

export const DEFAULT_WINDOW_SETTINGS: WindowSettings = { alwaysOnTop: false, spellCheck: 'en-US' };

export function isWindowSettings(value: unknown): value is WindowSettings {
  return isRecord(value) && typeof value.alwaysOnTop === 'boolean' && isSpellCheck(value.spellCheck);
}

export function isSpellCheck(value: unknown): value is string {
  return typeof value === 'string' && (value === 'off' || /^[a-z]{2,3}(-[A-Z]{2})?$/.test(value));
}

export const SPELL_CHECK_LANGUAGES: readonly string[] = [
  'en-US',
  'en-GB',
  'en-AU',
  'en-CA',
  'de-DE',
  'fr-FR',
  'es-ES',
  'it-IT',
  'pt-BR',
  'pt-PT',
  'nl-NL',
  'pl-PL',
  'sv-SE',
  'ru-RU',
];
