import { fileNamePart } from '../../store/screenshotNames';

/** Shorter names are parts of too many words. */
const MIN_NAME = 3;

/** Masks the home folder, in every form in which a path may be written, and the trader's login name. */
export function anonymize(text: string, homeFolder: string, userName: string): string {
  const parts = homeFolder.replace(/[\\/]+$/, '').split(/[\\/]/);
  const home = new RegExp(parts.map(partPattern).join(SEPARATOR), 'giu');
  const masked = parts.join('') === '' ? text : text.replace(home, '%USERPROFILE%');
  return userName.length < MIN_NAME ? masked : masked.replaceAll(userName, '<user>');
}

/** Masks the names of accounts, also as the files of their screenshots spell them. */
export function withoutNames(lines: readonly string[], names: readonly string[]): string[] {
  const forms = names
    .flatMap((name) => [name, fileNamePart(name)])
    .filter((form) => form.length >= MIN_NAME)
    // One account's name may begin like another's.
    .sort((a, b) => b.length - a.length);
  if (forms.length === 0) return [...lines];
  const whole = new RegExp(`(?<![\\p{L}\\p{N}])(?:${forms.map(literally).join('|')})(?![\\p{L}\\p{N}])`, 'giu');
  return lines.map((line) => line.replace(whole, '<account>'));
}

/** Doubled as in JSON, or encoded as in an address. */
const SEPARATOR = '(?:\\\\{1,2}|/|%5C|%2F)';

function partPattern(part: string): string {
  const whole = Array.from(part, (letter) => {
    const encoded = Buffer.from(letter).toString('hex').replace(/../g, '%$&');
    return `(?:${literally(letter)}|${encoded})`;
  }).join('');
  const short = part.replace(/[ .]/g, '');
  if (short === part && part.length <= 8) return whole;
  // Windows also knows "John Smith" as "JOHNSM~1", or as "JO1A2B~1" when there are many alike.
  return `(?:${whole}|(?:${literally(short.slice(0, 6))}|${literally(short.slice(0, 2))}[0-9A-F]{4})~\\d)`;
}

function literally(text: string): string {
  return Array.from(text, (letter) => `\\u{${letter.codePointAt(0)?.toString(16)}}`).join('');
}
