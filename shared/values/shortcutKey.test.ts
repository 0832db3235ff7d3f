/*
 * Checks when a key's place outweighs its character.
 */
import { expect, it } from 'vitest';
import { shortcutKey } from './shortcutKey';

it.each([
  ['с', 'KeyC', 'c'],
  ['Χ', 'KeyX', 'x'],
  ['ה', 'KeyV', 'v'],
  ['\u0650', 'KeyA', 'a'],
  ['ж', 'Semicolon', 'ж'],
  ['A', 'KeyQ', 'a'],
  [';', 'KeyZ', ';'],
  ['é', 'KeyW', 'é'],
  ['ArrowLeft', 'ArrowLeft', 'arrowleft'],
])('takes %j on %s for %s', (key, code, shortcut) => expect(shortcutKey({ key, code })).toBe(shortcut));
