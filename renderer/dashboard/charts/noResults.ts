import { NO_RISK } from '../../journal/noRisk';

/** For the note of a pane whose trades all lack a result in the page's unit. */
export function noResults(counted: readonly unknown[]): string | false {
  return counted.length === 0 && NO_RISK;
}
