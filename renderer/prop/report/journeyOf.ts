import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { evaluationOf, type PropJourney, propJourney } from '../../../shared/prop/propJourney';

/** An account's way from evaluation to funded, with the names at both ends. */
export type AccountJourney = { figures: PropJourney; evaluation: string; funded: string };

/** Null for an account that has no partner. */
export function journeyOf(report: PropAccountReport, reports: readonly PropAccountReport[]): AccountJourney | null {
  const { name, displayName, rules } = report;
  if (rules.phase === 'funded') {
    const evaluation = evaluationOf(name, reports);
    if (!evaluation) return null;
    return { figures: propJourney(evaluation, report), evaluation: evaluation.displayName, funded: displayName };
  }
  const { fundedAccount } = rules;
  if (fundedAccount === null) return null;
  const funded = reports.find((other) => other.name === fundedAccount && other.rules.phase === 'funded');
  return {
    figures: propJourney(report, funded ?? null),
    evaluation: displayName,
    // An account that was removed without a trace still has its name.
    funded: funded?.displayName ?? fundedAccount,
  };
}
