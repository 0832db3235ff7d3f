import { useEffect, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { type AutoImportResult, importedText, isImportNews } from '../../../shared/settings/autoImport';
import { plural } from '../../../shared/values/format';
import type { WhyHidden } from '../../journal/filter/whyHidden';
import { useJournal } from '../../journal/journal';
import { Notice } from '../../kit/messages/Notice';
import { SHOW_MS } from '../../kit/messages/useExportNotice';

/** Tells of each automatic import as it happens; a failure stays until it is closed. */
export function AutoImportNotice({ whyHidden }: { whyHidden: WhyHidden }) {
  const { reloadJournal } = useJournal();
  const [results, setResults] = useState<AutoImportResult[]>([]);

  useEffect(
    () =>
      kestrune.onAutoImport((next) => {
        setResults((shown) => [...shown.filter((result) => staysBeside(result, next)), next]);
        if (next.ok && next.added > 0) reloadJournal();
      }),
    [reloadJournal],
  );

  return results.filter(isNews).map((result) => (
    // A notice of its own for each import: its time starts anew, and a screen reader says it.
    <Notice
      key={`${result.at} ${textOf(result)}`}
      ok={isGood(result)}
      onClose={() => setResults((shown) => shown.filter((other) => other !== result))}
      goesAfter={isGood(result) ? SHOW_MS : undefined}
    >
      {textOf(result)} {result.ok && whyHidden(result.addedIds ?? [])}
    </Notice>
  ));
}

/** Where only a former failure is over, there is nothing to say. */
function isNews(result: AutoImportResult): boolean {
  return !result.ok || isImportNews(result) || result.returned !== undefined;
}

function isGood(result: AutoImportResult): boolean {
  return result.ok && !result.leftOut;
}

/**
 * An unreadable list is told of once: what comes in by itself a moment later mustn't take the words away. A missing
 * folder takes away none, but of many that are long out of use one notice is enough.
 */
function staysBeside(earlier: AutoImportResult, next: AutoImportResult): boolean {
  const isOver = !earlier.ok && (next.ok ? next.over?.includes(earlier.message) : next.missing === earlier.missing);
  if (isOver) return false;
  return isMissing(earlier) || isMissing(next) || (isGood(next) && !isGood(earlier));
}

function isMissing(result: AutoImportResult): boolean {
  return !result.ok && result.missing !== undefined;
}

function textOf(result: AutoImportResult): string {
  if (!result.ok) return result.message;
  if (result.returned !== undefined) return `The folder ${result.returned} is there again.`;
  const imported = importedText(result);
  if (!result.leftOut) return imported;
  return `${imported} ${plural(result.leftOut, 'damaged position was', 'damaged positions were')} left out: import the list by hand to see why.`;
}
