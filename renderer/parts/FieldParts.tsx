/*
 * Shows the fields for text, dates, notes and settings, with working state behind those that save.
 * Most of the saving ones sit in `Kept`, which prints the stored value beside the field, so that
 * what is typed and what is saved can be told apart. `readLimit` is the shared rule for amounts,
 * used by the plain fields and by the settings row.
 */
import { type ReactNode, useState } from 'react';
import { DateField } from '../kit/fields/DateField';
import { FormField } from '../kit/fields/FormField';
import { NotesBox } from '../kit/fields/NotesBox';
import { SavedDateField } from '../kit/fields/SavedDateField';
import { SavedField } from '../kit/fields/SavedField';
import { SearchField } from '../kit/fields/SearchField';
import { useSavedText } from '../kit/fields/useSavedText';
import { SettingRow } from '../kit/rows/SettingRow';
import { SettingsCard } from '../kit/rows/SettingsCard';
import { Part } from './Part';
import styles from './PartsPage.module.css';

export function FieldParts() {
  const [query, setQuery] = useState('');
  return (
    <>
      <Part title="Fields">
        <FormField label="Empty">{(marks) => <input type="text" placeholder="Name (e.g. RSI)" {...marks} />}</FormField>
        <FormField label="Refused" error="Enter an amount above zero, or leave empty.">
          {(marks) => <input type="text" defaultValue="-200" {...marks} />}
        </FormField>
        <FormField label="Disabled">
          {(marks) => <input type="text" disabled placeholder="None" {...marks} />}
        </FormField>
        <SearchField
          label="Search settings"
          placeholder="Search settings"
          keys="Ctrl F"
          value={query}
          onChange={setQuery}
        />
      </Part>
      <Part title="Fields that save">
        <Amount label="When left" />
        <Amount label="At once" atOnce />
        <Day />
        <SavedDay label="Always a day" />
        <SavedDay label="Perhaps a day" empty="None" />
      </Part>
      <Part title="Notes">
        <Notes name="My notes" />
        <Notes name="The same notes" />
      </Part>
      <SettingsCard title="Settings">
        <RiskRow />
      </SettingsCard>
    </>
  );
}

/**
 * `value` must be the caller's stored state, not the text being typed, or the two would no longer
 * be seen to differ.
 */
function Kept({ value, children }: { value: string; children: ReactNode }) {
  return (
    <div>
      {children}
      <output>Stored: {value}</output>
    </div>
  );
}

/**
 * Turns text into an amount above 0 and up to 200, or undefined when it isn't one. "200" gives
 * 200, while "0", "-5" and "200.5" give undefined; so does "abc", since NaN fails both
 * comparisons.
 */
function readLimit(text: string): number | undefined {
  const amount = Number(text);
  return text.trim() !== '' && amount > 0 && amount <= 200 ? amount : undefined;
}

/**
 * Each use has its own state, so the field that saves at once and the other one don't affect each
 * other.
 */
function Amount({ label, atOnce }: { label: string; atOnce?: boolean }) {
  const [limit, setLimit] = useState(10);
  return (
    <Kept value={String(limit)}>
      <FormField label={label}>
        {(marks) => (
          <SavedField
            {...marks}
            stored={limit}
            write={String}
            read={readLimit}
            onSave={setLimit}
            atOnce={atOnce}
            inputMode="decimal"
          />
        )}
      </FormField>
    </Kept>
  );
}

/**
 * The day here is always a string; the variant that may hold none is `SavedDay`.
 */
function Day() {
  const [day, setDay] = useState('2026-09-04');
  return (
    <Kept value={day}>
      <FormField label="Any day">{(marks) => <DateField {...marks} value={day} onChange={setDay} />}</FormField>
    </Kept>
  );
}

/**
 * `null` stands for no day and is printed as "none". `empty` is passed on as it is, and is
 * undefined for the field that always has a day.
 */
function SavedDay({ label, empty }: { label: string; empty?: string }) {
  const [day, setDay] = useState<string | null>('2026-09-04');
  return (
    <Kept value={day ?? 'none'}>
      <FormField label={label}>
        {(marks) => <SavedDateField {...marks} stored={day} onSave={setDay} empty={empty} />}
      </FormField>
    </Kept>
  );
}

/** Refuses every text with "no" in it. */
function Notes({ name }: { name: string }) {
  // Nothing is kept: the promise resolves or rejects after 300 ms, which leaves time to see the
  // wait. The match is on letters and minds their case, so "know" is refused and "No" passes.
  const save = async (text: string) => {
    await new Promise((resolve) => setTimeout(resolve, 300));
    if (text.includes('no')) throw new Error('Refused');
  };
  // Both boxes on the page pass the same `textKey` and differ only in their label.
  return (
    <div className={styles.narrow}>
      <NotesBox label={name} textKey="parts" stored="" save={save} rows={3} placeholder="“no” can’t be saved" />
    </div>
  );
}

/**
 * The hook is called here rather than through `SavedField`, because `refused` is needed in two
 * places: for the row's error, which replaces the help, and for the input's `aria-invalid`.
 */
function RiskRow() {
  // Starts at the highest amount `readLimit` takes, so 201 is already refused.
  const [risk, setRisk] = useState(200);
  const field = useSavedText({ stored: risk, write: String, read: readLimit, onSave: setRisk, keepRefused: true });
  return (
    <SettingRow
      label="Default risk"
      help="For trades without a stop."
      more="R is the result divided by the risk."
      error={field.refused ? 'Enter an amount above zero, or leave empty.' : null}
    >
      <input
        type="text"
        inputMode="decimal"
        aria-label="Default risk"
        aria-invalid={field.refused || undefined}
        {...field.props}
      />
    </SettingRow>
  );
}
