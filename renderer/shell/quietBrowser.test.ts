/*
 * Checks isBrowserKey against a table of shortcuts, each written as text and turned into a key
 * press.
 */
import { expect, it } from 'vitest';
import { isBrowserKey } from './quietBrowser';

it.each([
  ['F5', true],
  ['Ctrl+R', true],
  ['Ctrl+Shift+I', true],
  ['Ctrl+W', true],
  ['Ctrl+Shift+Delete', true],
  ['Ctrl++', true],
  ['Alt+ArrowLeft', true],
  ['Ctrl+C', false],
  ['Ctrl+Shift+Z', false],
  ['Ctrl+Delete', false],
  ['Ctrl+Shift+ArrowLeft', false],
  ['Ctrl+Alt+q', false], // types @ on a German keyboard
  ['Alt+F4', false],
  ['r', false],
])('%s is the browser’s own: %s', (shortcut, expected) => {
  // Leading modifiers go into keys and the rest is the key, so 'Ctrl++' splits into 'Ctrl+' and
  // '+'.
  const [, keys, key] = /^((?:Ctrl\+|Shift\+|Alt\+)*)(.+)$/.exec(shortcut) ?? [];
  const press = {
    key: key ?? '',
    ctrlKey: keys?.includes('Ctrl') ?? false,
    shiftKey: keys?.includes('Shift') ?? false,
    altKey: keys?.includes('Alt') ?? false,
    metaKey: false,
  };
  expect(isBrowserKey(press)).toBe(expected);
});
