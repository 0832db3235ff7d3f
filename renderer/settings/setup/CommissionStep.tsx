/*
 * Asks for the default commission as free text and shows why a text can't be taken. Parsing for
 * the answer happens in useSetup; here the text is parsed again only to word the refusal.
 */
import { Receipt } from 'lucide-react';
import { numberRefusal } from '../../../shared/values/numberRefusal';
import { typedNumber } from '../../../shared/values/typedNumber';
import { FormField } from '../../kit/fields/FormField';
import { Step } from './Step';

/**
 * `rate` is the text as typed, not a number, so the field never rewrites what is being entered.
 * Blank text isn't refused: it reads as null, no default rate.
 */
type CommissionStepProps = { rate: string; refused: boolean; onChange: (rate: string) => void };

export function CommissionStep({ rate, refused, onChange }: CommissionStepProps) {
  return (
    <Step
      name="commissions"
      icon={<Receipt aria-hidden />}
      lead="Sierra Chart's Trades list often shows $0 commission. Add your round-turn cost per contract so your results are real."
    >
      <FormField
        label="Round turn per contract ($)"
        help="Used when an imported trade has none. Per-symbol and per-account rates are in Settings → Accounts & commissions."
        error={refused ? numberRefusal(rate, typedNumber(rate), 'Enter an amount like 1.24, or leave it empty.') : null}
      >
        {(marks) => (
          <input
            {...marks}
            type="text"
            inputMode="decimal"
            placeholder="e.g. 1.24 — 0 if you pay none"
            value={rate}
            onChange={(event) => onChange(event.target.value)}
          />
        )}
      </FormField>
    </Step>
  );
}
