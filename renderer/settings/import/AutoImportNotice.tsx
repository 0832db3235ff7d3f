import { useEffect, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { type AutoImportResult, importedText } from '../../../shared/settings/autoImport';
import { plural } from '../../../shared/values/format';
import { useJournal } from '../../journal/journal';
import { Notice } from '../../kit/messages/Notice';
import { SHOW_MS } from '../../kit/messages/useExportNotice';

/** Tells of each automatic import as it happens; a failure stays until it is closed. */
export function AutoImportNotice() {
  const { reloadJournal } = useJournal();
  const [result, setResult] = useState<AutoImportResult | null>(null);

  useEffect(
    () =>
      kestrune.onAutoImport((next) => {
        setResult(next);
        if (next.ok && next.added > 0) reloadJournal();
      }),
    [reloadJournal],
  );

  if (result === null) return null;
  const isGood = result.ok && !result.leftOut;
  return (
    // A notice of its own for each import: its time starts anew, and a screen reader says it.
    <Notice key={result.at} ok={isGood} onClose={() => setResult(null)} goesAfter={isGood ? SHOW_MS : undefined}>
      {textOf(result)}
    </Notice>
  );
}

function textOf(result: AutoImportResult): string {
  if (!result.ok) return result.message;
  if (result.returned !== undefined) return `The folder ${result.returned} is there again.`;
  const imported = importedText(result);
  if (!result.leftOut) return imported;
  return `${imported} ${plural(result.leftOut, 'damaged position was', 'damaged positions were')} left out: import the list by hand to see why.`;
}
