/*
 * Switches between trades that need all of the ticked tags and those for which any one of them
 * will do; the caller keeps the choice.
 */
import type { TagMatch } from '../../../shared/trades/tradeFilter';
import { Segmented } from '../../kit/choices/Segmented';
import type { Option } from '../../kit/display/displayPrefs';

const MATCH_OPTIONS: readonly Option<TagMatch>[] = [
  { value: 'all', label: 'All' },
  { value: 'any', label: 'Any' },
];

type MatchSwitchProps = { match: TagMatch; onChange: (match: TagMatch) => void };

export function MatchSwitch({ match, onChange }: MatchSwitchProps) {
  return <Segmented label="Match" options={MATCH_OPTIONS} value={match} onChange={onChange} tight />;
}
