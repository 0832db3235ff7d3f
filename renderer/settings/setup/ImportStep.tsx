/*
 * Explains how to save a Trades list, starts the import and reports how it ended. The import
 * itself runs in the caller, which passes down its progress and outcome; a failure shows its
 * message and leaves the button in place for another try.
 */
import { FileDown, Upload } from 'lucide-react';
import { type ImportSummary, inBinText } from '../../../shared/settings/autoImport';
import { formatNumber, tradeCount } from '../../../shared/values/format';
import { Button } from '../../kit/buttons/Button';
import { ImportWarnings } from '../import/ImportWarnings';
import type { TradesListOutcome } from '../import/useTradesListImport';
import { Step } from './Step';
import { StepList } from './StepList';

/**
 * `outcome` is null when there is no result to tell, and then nothing stands below the button.
 */
type ImportStepProps = { importing: boolean; outcome: TradesListOutcome | null; onImport: () => void };

export function ImportStep({ importing, outcome, onImport }: ImportStepProps) {
  return (
    <Step
      name="import"
      icon={<FileDown aria-hidden />}
      lead="Kestrune reads the Trades list Sierra Chart saves as a text file."
    >
      <StepList
        lines={[
          <>
            In Sierra Chart, open <b>Trade → Trade Activity Log</b> and click the <b>Trades</b> tab.
          </>,
          'Pick the account and dates you want.',
          <>
            Choose <b>File → Save Log As → Text File</b> and save it anywhere.
          </>,
        ]}
      />
      <Button icon={Upload} busy={importing} onClick={onImport}>
        {importing ? 'Importing…' : 'Import Trades list…'}
      </Button>
      {outcome?.status === 'imported' && (
        <>
          <p role="status" className="small">
            {resultText(outcome.summary)}
          </p>
          <ImportWarnings warnings={outcome.summary.warnings} />
        </>
      )}
      {outcome?.status === 'failed' && (
        <p role="alert" className="small error">
          {outcome.message}
        </p>
      )}
    </Step>
  );
}

/**
 * Builds the sentence from its parts, leaving out those whose count is zero. With 12 added, 3
 * duplicates, none in the bin and the file a.txt, it is the text of tradeCount(12) followed by
 * "imported from a.txt (3 already in your journal)."
 */
function resultText({ added, inBin, duplicates, fileName }: ImportSummary): string {
  const known = duplicates > 0 ? ` (${formatNumber(duplicates)} already in your journal)` : '';
  const imported = `${tradeCount(added)} imported from ${fileName}${known}.`;
  // The bin text follows the full stop, as a sentence of its own.
  return inBin === 0 ? imported : `${imported} ${inBinText(inBin)}`;
}
