/*
 * Finds sections by label and keywords, and settings by name, with query and texts folded alike.
 * Each word of the query has to occur, in any order and also inside a longer word.
 */
import { SETTINGS_SECTIONS, type SettingsSection } from './settingsSections';

export type SettingsMatch = { section: SettingsSection; setting?: string };

/** What the search field of the settings page finds, in the order of the page. */
export function searchSettings(query: string): SettingsMatch[] {
  const words = fold(query).split(' ').filter(Boolean);
  if (words.length === 0) return [];
  const isHit = (text: string): boolean => {
    const folded = fold(text);
    return words.every((word) => folded.includes(word));
  };
  return SETTINGS_SECTIONS.flatMap((section) => {
    // A setting named like its section would only repeat the section's own entry.
    const settings = section.settings.filter((name) => name !== section.label && isHit(name));
    const isSectionHit = isHit([section.label, ...(section.keywords ?? [])].join(' '));
    if (!isSectionHit && settings.length === 0) return [];
    // The section leads even when just a setting matched.
    return [{ section }, ...settings.map((setting) => ({ section, setting }))];
  });
}

/**
 * "R-value" becomes "r value", so punctuation and case don't matter.
 */
function fold(text: string): string {
  return text
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, ' ')
    .trim();
}
