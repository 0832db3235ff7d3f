/**
 * What a key counts as in a shortcut, in lower case. Cyrillic, Greek, Hebrew and Arabic keyboards type no C to press
 * with Ctrl: there it is the key in its place. The page runs this by itself, so it reaches nothing outside.
 */
export function shortcutKey({ key, code }: { key: string; code: string }): string {
  const isForeign = /^[^\p{Script=Latin}\p{Script=Common}]/u.test(key);
  const [place] = /(?<=^Key)[A-Z]$/.exec(code) ?? [key];
  return (isForeign ? place : key).toLowerCase();
}
