import { type ReactNode, useCallback, useState } from 'react';
import { Notice } from './Notice';

export const SHOW_MS = 6000;

export type ExportNoticeState = { ok: boolean; text: string };

/** What an export came to, or nothing when the trader cancelled it. */
type Exporter = () => Promise<ExportNoticeState | undefined>;

/** Carries an export out, and shows meanwhile that the control is busy and afterwards what came of it. */
export type ExportRunner = (exporter: Exporter) => Promise<void>;

/** The busy state of one export control, and the notice of its outcome for the control to place. */
export function useExportNotice(): { busy: boolean; run: ExportRunner; notice: ReactNode } {
  const [busy, setBusy] = useState(false);
  const [outcome, setOutcome] = useState<ExportNoticeState>();

  const run = useCallback(async (exporter: Exporter) => {
    setBusy(true);
    setOutcome(undefined);
    try {
      setOutcome(await exporter());
    } catch (error) {
      setOutcome({ ok: false, text: error instanceof Error ? error.message : String(error) });
    } finally {
      setBusy(false);
    }
  }, []);
  const close = useCallback(() => setOutcome(undefined), []);

  return { busy, run, notice: outcome && <ExportNotice outcome={outcome} onClose={close} /> };
}

type ExportNoticeProps = { outcome: ExportNoticeState; onClose: () => void };

/** A success goes by itself; a failure waits until the trader has read it. */
function ExportNotice({ outcome, onClose }: ExportNoticeProps) {
  return (
    <Notice ok={outcome.ok} onClose={onClose} goesAfter={outcome.ok ? SHOW_MS : undefined}>
      {outcome.text}
    </Notice>
  );
}
