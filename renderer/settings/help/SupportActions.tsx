/*
 * Builds the support page of the help window: the app's version, the log folder and the diagnostic
 * report. Version and report go through the bridge client and arrive later, so each is held in
 * state and shown once its answer is in. The report joins the tick box's choice with the page
 * preferences that screenPrefs reads from local storage.
 */
import { FileText, FolderOpen } from 'lucide-react';
import { useEffect, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { Button } from '../../kit/buttons/Button';
import { TickBox } from '../../kit/choices/TickBox';
import { SettingRow } from '../../kit/rows/SettingRow';
import styles from './SupportActions.module.css';
import { screenPrefs } from './screenPrefs';

/** What the trader and support need of each other: version, log and diagnostic report. */
export function SupportActions() {
  return (
    <>
      <SettingRow label="Version" help={`Kestrune Trading Journal ${useAppVersion()}`}>
        {null}
      </SettingRow>
      <SettingRow label="Contact support" help="Support email coming soon.">
        {null}
      </SettingRow>
      <SettingRow label="Log files" help="Where Kestrune notes problems. No trade data is written there.">
        <Button icon={FolderOpen} onClick={() => kestrune.openLogFolder()}>
          Open log folder
        </Button>
      </SettingRow>
      <DiagnosticReport />
    </>
  );
}

/** The installed version; empty until the back end has answered. */
export function useAppVersion(): string {
  // The empty string stands for "not answered yet", so a caller can show the value at once and is
  // rendered again when the version comes.
  const [version, setVersion] = useState('');
  useEffect(() => {
    // Each run of the effect has its own flag. An answer that arrives after the component has gone
    // is dropped instead of being put into state.
    let shown = true;
    kestrune.appVersion().then((answer) => {
      if (shown) setVersion(answer);
    });
    return () => {
      shown = false;
    };
  }, []);
  return version;
}

function DiagnosticReport() {
  // Trades go into a report only after a tick, and the choice is forgotten when the page is left.
  const [includeTrades, setIncludeTrades] = useState(false);
  const [outcome, setOutcome] = useState<{ ok: boolean; text: string } | null>(null);

  const save = async (): Promise<void> => {
    // Takes the former result away first, so that an old "Saved" line doesn't stand there while a
    // new report is being made.
    setOutcome(null);
    const answer = await kestrune.exportDiagnostics({ includeTrades, screenPrefs: screenPrefs() });
    // An answer with a status other than these two leaves the outcome null, and no line is shown.
    if (answer.status === 'saved') setOutcome({ ok: true, text: `Saved ${answer.fileName}.` });
    if (answer.status === 'failed') setOutcome({ ok: false, text: answer.message });
  };

  return (
    <SettingRow
      label="Diagnostic report"
      help="One text file for support: versions, settings and recent log lines."
      more="It also says how many trades and accounts you have. Your Windows user name is blanked out."
    >
      <div className={styles.report}>
        <label>
          <TickBox checked={includeTrades} onChange={setIncludeTrades} />
          Include my trades (only if support asks)
        </label>
        <Button icon={FileText} onClick={save}>
          Export diagnostic report
        </Button>
        {outcome && (
          <p role="status" className={outcome.ok ? 'small muted' : 'small error'}>
            {outcome.text}
          </p>
        )}
      </div>
    </SettingRow>
  );
}
