/*
 * Lets the trader set how long deleted things are kept, and holds back a choice that would remove
 * things sooner until it is confirmed. Each edit is merged into the settings on show and compared
 * with the saved ones. One that needs no answer goes straight to the record's set; the other waits
 * in local state, where it fills the controls and a question. The saved value only comes in as a
 * prop, so cancelling just drops the waiting choice.
 */
import { useState } from 'react';
import {
  MAX_RETENTION_AMOUNT,
  type RetentionSettings,
  type RetentionUnit,
  removesSooner,
} from '../../../shared/settings/retention';
import { plural } from '../../../shared/values/format';
import { Select, type SelectOption } from '../../kit/choices/Select';
import { Switch } from '../../kit/choices/Switch';
import { Question } from '../../kit/dialogs/Question';
import type { ShownSettings } from '../../kit/preferences/useSettingsRecord';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { CardLine } from '../rows/CardLine';
import { CountField } from '../rows/CountField';
import { WhenLoaded } from '../rows/WhenLoaded';

/**
 * The values are plural words, and the question cuts their last letter to get a singular for
 * plural: 'days' becomes 'day'. A unit that doesn't end in a plain s would break that wording.
 */
const UNITS: readonly SelectOption<RetentionUnit>[] = [
  { value: 'minutes', label: 'Minutes' },
  { value: 'hours', label: 'Hours' },
  { value: 'days', label: 'Days' },
];

type RetentionCardProps = { retention: ShownSettings<RetentionSettings> };

/** How long deleted things wait before they are removed for good. */
export function RetentionCard({ retention }: RetentionCardProps) {
  return (
    <SettingsCard hidesTitle title="Delete permanently after">
      <WhenLoaded record={retention}>{(saved) => <RetentionRow saved={saved} onSave={retention.set} />}</WhenLoaded>
    </SettingsCard>
  );
}

type RetentionRowProps = { saved: RetentionSettings; onSave: (retention: RetentionSettings) => Promise<void> };

function RetentionRow({ saved, onSave }: RetentionRowProps) {
  // What the trader chose but hasn't confirmed: until then the saved setting stays in force.
  const [asked, setAsked] = useState<RetentionSettings | null>(null);
  // With a question open, a second edit builds on the unconfirmed choice and not on the saved
  // setting.
  const shown = asked ?? saved;
  const change = (fields: Partial<RetentionSettings>) => {
    const next = { ...shown, ...fields };
    // Compared with saved, not with shown: from a saved 30 days to 10 and then 20, still
    // unanswered, the test is 20 against 30.
    const needsAnswer = removesSooner(next, saved);
    // An edit that needs no answer also closes a question left open by an earlier one.
    setAsked(needsAnswer ? next : null);
    if (!needsAnswer) void onSave(next);
  };
  return (
    <>
      <SettingRow
        label="Delete permanently after"
        help={
          shown.enabled
            ? 'Deleted accounts, trades, screenshots, sessions, and tags are removed for good (with their screenshots) once they have been here this long.'
            : 'Off: deleted accounts, trades, screenshots, sessions, and tags stay here until you restore them or remove them yourself.'
        }
      >
        <CountField
          label="How many"
          max={MAX_RETENTION_AMOUNT}
          stored={shown.amount}
          onSave={(amount) => change({ amount })}
        />
        <Select label="Unit" options={UNITS} value={shown.unit} onChange={(unit) => change({ unit })} />
        <Switch
          label="Delete permanently after a set time"
          checked={shown.enabled}
          onChange={(enabled) => change({ enabled })}
        />
      </SettingRow>
      {asked && (
        <CardLine>
          <Question
            answer="Remove for good"
            onAnswer={() => {
              setAsked(null);
              // asked is a constant of this render, so clearing the state first doesn't empty what
              // is saved here.
              void onSave(asked);
            }}
            onCancel={() => setAsked(null)}
          >
            Remove everything deleted more than {plural(asked.amount, asked.unit.slice(0, -1))} ago for good, now and
            from now on? This can't be undone.
          </Question>
        </CardLine>
      )}
    </>
  );
}
