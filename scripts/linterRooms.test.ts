/*
 * Compares the renderer's folders on disk with the import rules in biome.json, so that a new
 * folder can't be left out of them unnoticed. Each base folder has its own case.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, it } from 'vitest';

const RENDERER = join(import.meta.dirname, '..', 'renderer');
const LINTER = readFileSync(join(RENDERER, '..', 'biome.json'), 'utf8');

/** What all pages are built on, and the folders that each of them may import. */
const BELOW_PAGES = {
  'renderer/kit/**': ['kit'],
  'renderer/journal/**': ['kit', 'journal'],
  'renderer/trades/**': ['kit', 'journal', 'trades'],
};

it.each(Object.entries(BELOW_PAGES))('the linter keeps every other folder out of %s', (room, known) => {
  const rules: { includes: string[]; linter: unknown }[] = JSON.parse(LINTER).overrides;
  // Kept as text, so a folder counts as covered wherever its pattern stands in the rule.
  const rule = JSON.stringify(rules.find(({ includes }) => includes.includes(room))?.linter);
  const folders = readdirSync(RENDERER, { withFileTypes: true }).filter((entry) => entry.isDirectory());
  const missing = folders
    .map(({ name }) => name)
    .filter((name) => !known.includes(name) && !rule.includes(`**/${name}/**`));
  expect(missing).toEqual([]);
});
