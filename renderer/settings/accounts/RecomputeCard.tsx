import { kestrune } from '../../../bridge/client';
import type { CommissionSettings, CommissionSetup } from '../../../shared/accounts/commissions';
import { Button } from '../../kit/buttons/Button';
import { SettingRow } from '../../kit/rows/SettingRow';
import { longWork } from '../rows/longWork';
import { PreviewBox } from './PreviewBox';
import { type ApplyMessage, useApply } from './useApply';
import { usePreview } from './usePreview';

type RecomputeCardProps = {
  /** As they show, also while changes are being saved. */
  settings: CommissionSettings;
  /** As the journal holds it; null while changes are being saved. */
  saved: CommissionSetup | null;
  /** Whether the trades still lack the commissions that the trader has entered. */
  isDue: boolean;
  onApplied: () => void;
};

/** The card's name, by which the page can point at it. */
export const RECOMPUTE = 'Recompute commissions on all trades';

const recomputing = longWork<true, ApplyMessage>();

/** Brings the commissions of all trades up to the rates of today. */
export function RecomputeCard({ settings, saved, isDue, onApplied }: RecomputeCardProps) {
  const { useImported, defaultRate, symbolRates, accountRates } = settings;
  const entered = [useImported, defaultRate, symbolRates, accountRates];
  const preview = usePreview(saved, kestrune.previewRecompute, isDue);
  const { apply, busy, message, clearMessage } = useApply(recomputing, entered, onApplied);
  return (
    <section className="card" aria-label="Recompute commissions">
      <SettingRow
        label={RECOMPUTE}
        help="Applies your current rates and the imported-commissions switch to every trade in your journal. This undoes “Fix commissions on past trades”."
      >
        <Button
          onClick={() => {
            clearMessage();
            preview.open();
          }}
        >
          Preview
        </Button>
      </SettingRow>
      <PreviewBox
        plan={preview.plan}
        busy={busy || preview.isOld}
        onApply={() => {
          preview.close();
          void apply(kestrune.applyRecompute);
        }}
        onCancel={preview.close}
        message={message}
      />
    </section>
  );
}
