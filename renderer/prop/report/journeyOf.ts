import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { type PropJourney, partnerOf, propJourney } from '../../../shared/prop/propJourney';

/** An account's way from evaluation to funded, with the names at both ends. */
export type AccountJourney = { figures: PropJourney; evaluation: string; funded: string };

/** Null for an account that has no partner. */
export function journeyOf(report: PropAccountReport, reports: readonly PropAccountReport[]): AccountJourney | null {
  const { displayName, rules } = report;
  const partner = partnerOf(report, reports);
  if (rules.phase === 'funded') {
    if (!partner) return null;
    return { figures: propJourney(partner, report), evaluation: partner.displayName, funded: displayName };
  }
  if (rules.fundedAccount === null) return null;
  return {
    figures: propJourney(report, partner ?? null),
    evaluation: displayName,
    // An account that was removed without a trace still has its name.
    funded: partner?.displayName ?? rules.fundedAccount,
  };
}
