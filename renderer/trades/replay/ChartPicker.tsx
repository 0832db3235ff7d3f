/*
 * Shows how the search for charts stands and, once it has found some, lets the user pick one by
 * its key. The states are told apart in order: still looking, failed, none found, and a list to
 * choose from.
 */
import { chartKey, REPLAY_STUDY_VERSION, type StudyChart } from '../../../shared/settings/study';
import { versionAtLeast } from '../../../shared/settings/versionAtLeast';
import { FormField } from '../../kit/fields/FormField';
import { ResultLine } from './ResultLine';
import type { ReplayFailure } from './scReplay';

type ChartPickerProps = {
  /** Null while Sierra Chart is looked for; a failure when it couldn't be. */
  choices: StudyChart[] | ReplayFailure | null;
  chart: StudyChart | undefined;
  onChoose: (key: string) => void;
};

export function ChartPicker({ choices, chart, onChoose }: ChartPickerProps) {
  if (choices === null) return <p className="muted">Looking for Sierra Chart…</p>;
  if (!Array.isArray(choices)) return <ResultLine answer={choices} />;
  // With a list at hand, useReplay leaves the chart undefined only when the list is empty, as an
  // unknown key falls back to the first choice.
  if (!chart) {
    return (
      <p role="alert" className="error">
        Sierra Chart isn’t connected. Open it with the Kestrune Fillwire study {REPLAY_STUDY_VERSION} on a chart of this
        symbol.
      </p>
    );
  }
  // An old study puts an error on the field but leaves the select usable, so that another chart
  // can still be picked.
  const isOld = !versionAtLeast(chart.version, REPLAY_STUDY_VERSION);
  return (
    <FormField
      label="Chart"
      error={
        isOld
          ? `The study on this chart is version ${chart.version || 'unknown'}; this needs ${REPLAY_STUDY_VERSION} or later. Install the new study (Settings → Sierra Chart).`
          : null
      }
    >
      {(marks) => (
        <select {...marks} value={chartKey(chart)} onChange={(event) => onChoose(event.target.value)}>
          {choices.map((choice) => (
            <option key={chartKey(choice)} value={chartKey(choice)}>
              {choice.symbol} · {choice.account}
            </option>
          ))}
        </select>
      )}
    </FormField>
  );
}
