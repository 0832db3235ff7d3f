/*
 * Edits a list in which the position of a cap is the number of its payout: the first entry is for
 * payout 1, the second for payout 2. The lines come from `useListEdits`; an edit names its entry
 * by key and hands a whole new array to `onChange`.
 */
import { MAX_PAYOUT_CAPS } from '../../../shared/prop/propRules';
import { NumberBox } from './NumberBox';
import { RemoveButton } from './RemoveButton';
import { RuleList } from './RuleList';
import { useListEdits } from './useListEdits';

type PayoutCapsListProps = { caps: readonly number[]; onChange: (caps: number[]) => void };

/** The most that each payout may be, from the first one on. */
export function PayoutCapsList({ caps, onChange }: PayoutCapsListProps) {
  // No order is passed, so the caps stay where they are. Removing the first of [1000, 1500] makes
  // 1500 the cap on payout 1.
  const { entries, replace, remove, add } = useListEdits(caps, onChange);
  return (
    <RuleList
      caption="Payout caps"
      none="None: payouts have no cap."
      add={{
        label: 'New Payout Cap',
        most: MAX_PAYOUT_CAPS,
        // A new cap starts as a copy of the last one: [1000, 1500] becomes [1000, 1500, 1500]. An
        // empty list starts at 1000.
        onAdd: () => add(caps.at(-1) ?? 1000),
      }}
      lines={entries.map(({ key, value: cap }, place) => (
        <li key={key}>
          Payout {place + 1}: up to
          <NumberBox
            money
            label={`Cap on payout ${place + 1}`}
            value={cap}
            onCommit={(amount) => replace(key, amount)}
          />
          <RemoveButton label={`Remove the cap on payout ${place + 1}`} onClick={() => remove(key)} />
        </li>
      ))}
    >
      {caps.length > 0 && <p className="muted small">Later payouts have no cap.</p>}
    </RuleList>
  );
}
