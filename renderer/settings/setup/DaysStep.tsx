/*
 * Asks for the time zone of the recorded times and for the way days are counted. Both answers go
 * through `set` into edits that the caller holds, and `day` comes back with them merged in, so the
 * fields show a choice before it is saved.
 */
import { CalendarDays } from 'lucide-react';
import { DAY_CHOICES, type DayChoice } from '../../../shared/time/dayChoices';
import type { TradingDaySettings } from '../../../shared/time/tradingDay';
import { FormField } from '../../kit/fields/FormField';
import { dayChange } from '../general/dayRecords';
import { useLongWork } from '../rows/longWork';
import { ZoneOptions } from '../rows/ZoneOptions';
import { Choice } from './Choice';
import { Step } from './Step';
import { dayChoiceOf, recommendedFor } from './setupChoices';

type DaysStepProps = { day: TradingDaySettings; set: (fields: Partial<TradingDaySettings>) => void };

export function DaysStep({ day, set }: DaysStepProps) {
  // Saving runs when the step is left, yet its message belongs here: useSetup stays on this step
  // while dayChange has one.
  const { work, message } = useLongWork(dayChange);
  const chosen = dayChoiceOf(day);
  // Follows the zone in `day`, so the badge can move as soon as another zone is picked.
  const recommended = recommendedFor(day);
  const choice = (name: DayChoice) => ({
    selected: chosen === name,
    // Matters for the selected option too: its fields then count as edits, and in a first setup a
    // later zone change no longer replaces them.
    onSelect: () => set(DAY_CHOICES[name]),
    badge: recommended === name ? 'Recommended' : undefined,
  });
  return (
    <Step
      name="days"
      icon={<CalendarDays aria-hidden />}
      lead="So trades land on the right day in the calendar and your daily stats."
    >
      <FormField
        label="Sierra Chart records times in"
        help={work ? 'Correcting your trades…' : 'In Sierra Chart: Global Settings → General Settings → Time Zone.'}
        error={message}
      >
        {(marks) => (
          <select {...marks} value={day.platformZone} onChange={(event) => set({ platformZone: event.target.value })}>
            <ZoneOptions />
          </select>
        )}
      </FormField>
      <div role="radiogroup" aria-label="How days are counted">
        <Choice
          {...choice('local')}
          title="By the date on your trades"
          text={`Each trade counts on the date Sierra Chart recorded${day.sundayAsMonday ? ", but Sunday's on Monday" : ''}. Simple and familiar.`}
        />
        <Choice
          {...choice('futures')}
          title="The futures trading day"
          text="Days start at 18:00 New York time, like the exchange: an evening trade counts toward the next day."
        />
      </div>
    </Step>
  );
}
