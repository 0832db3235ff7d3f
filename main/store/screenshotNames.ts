import { randomBytes } from 'node:crypto';
import type { Journal } from './database';
import { nextPosition, type ScreenshotParent } from './screenshots';

/** What a screenshot's file is named after, so that the trader finds it in the folder too. */
type ScreenshotNameParts = { contract: string; account: string; entryTime: string } | { sessionDay: string };

export type ScreenshotNaming = {
  /** The moment that the picture shows: "shot", "entry", "exit", "fill2" … */
  moment: string;
  extension: string;
  /** A number of the caller's own; otherwise the owner's next place. */
  number?: number;
  /** Eight hexadecimal digits that keep two pictures of one moment apart; otherwise random ones. */
  mark?: string;
};

/** A name that no other file has. */
export function newScreenshotFileName(journal: Journal, parent: ScreenshotParent, naming: ScreenshotNaming): string {
  return screenshotFileName(screenshotNameParts(journal, parent), {
    ...naming,
    number: naming.number ?? nextPosition(journal, parent),
    mark: naming.mark ?? randomBytes(4).toString('hex'),
  });
}

function screenshotFileName(
  parts: ScreenshotNameParts,
  { moment, extension, number, mark }: Required<ScreenshotNaming>,
): string {
  return `${baseName(parts)}_${fileNamePart(moment)}_${number}_ks${mark}${extension.toLowerCase()}`;
}

function screenshotNameParts(journal: Journal, parent: ScreenshotParent): ScreenshotNameParts {
  if ('sessionId' in parent) {
    const day = journal
      .prepare<[number], string>('SELECT day FROM sessions WHERE id = ?')
      .pluck()
      .get(parent.sessionId);
    return { sessionDay: day ?? '0000-00-00' };
  }
  const trade = journal
    .prepare<[number], { contract: string; account: string; entryTime: string }>(
      'SELECT contract, account, entry_time AS entryTime FROM trades WHERE id = ?',
    )
    .get(parent.tradeId);
  return trade ?? { contract: 'trade', account: String(parent.tradeId), entryTime: '0000-00-00T00:00:00' };
}

function baseName(parts: ScreenshotNameParts): string {
  if ('sessionDay' in parts) return `session_${parts.sessionDay.replaceAll('-', '')}`;
  const day = parts.entryTime.slice(0, 10).replaceAll('-', '');
  const clock = parts.entryTime.slice(11, 19).replaceAll(':', '');
  return `${fileNamePart(parts.contract)}_${fileNamePart(parts.account)}_${day}_${clock}`;
}

/** Brokers have accounts with names of hundreds of letters; a path on Windows has room for 260 in all. */
const MAX_PART = 50;

/** The text with only characters that every file system takes, and none that parts a file name. */
export function fileNamePart(text: string): string {
  const plain = text.replace(/[^A-Za-z0-9]+/g, '-').replace(/^-/, '');
  return plain.slice(0, MAX_PART).replace(/-$/, '') || 'x';
}
