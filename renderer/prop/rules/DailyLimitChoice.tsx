/*
 * Turns a yes-or-no rule into a choice of two segments: `fails` selects 'fail' or 'stop' among
 * AT_DAILY_LIMIT, and a press comes back through `onChange` as true for 'fail' and false for
 * 'stop'.
 */
import { Segmented } from '../../kit/choices/Segmented';
import { FormField } from '../../kit/fields/FormField';
import { AT_DAILY_LIMIT } from './ruleChoices';

type DailyLimitChoiceProps = { label: string; fails: boolean; onChange: (fails: boolean) => void };

/** What reaching the daily loss limit does to the account. */
export function DailyLimitChoice({ label, fails, onChange }: DailyLimitChoiceProps) {
  return (
    <FormField group label={label}>
      {() => (
        <Segmented
          label={label}
          options={AT_DAILY_LIMIT}
          value={fails ? 'fail' : 'stop'}
          onChange={(choice) => onChange(choice === 'fail')}
        />
      )}
    </FormField>
  );
}
