/*
 * Edits the contract scaling steps as lines with a box for the profit and one for the contracts.
 * useListEdits gives the steps keys and the functions to replace, remove and add them, and gets
 * onChange to report the edits to the parent.
 */
import { MAX_SCALING_STEPS, type ScalingStep } from '../../../shared/prop/propRules';
import { NumberBox } from './NumberBox';
import { RemoveButton } from './RemoveButton';
import { RuleList } from './RuleList';
import { byProfit, nextStep } from './scalingSteps';
import { useListEdits } from './useListEdits';

type ContractScalingListProps = {
  steps: readonly ScalingStep[];
  onChange: (steps: ScalingStep[]) => void;
  startContracts: number | null;
};

/** From which profit on how many contracts are allowed. */
export function ContractScalingList({ steps, onChange, startContracts }: ContractScalingListProps) {
  // Edits name their step by key and not by place, so they still reach it if the order changes.
  // Contracts are rounded on commit, 2.6 to 3, while the profit is passed on as entered.
  const { entries, replace, remove, add } = useListEdits(steps, onChange, byProfit);
  return (
    <RuleList
      caption="Contract scaling"
      none="None: the max contracts apply at every profit."
      add={{
        label: 'New Contract Scaling',
        most: MAX_SCALING_STEPS,
        // The new step is worked out from the last entry, which is undefined in an empty list, and
        // from startContracts, which may be null.
        onAdd: () => add(nextStep(entries.at(-1)?.value, startContracts)),
      }}
      lines={entries.map(({ key, value: step }, place) => (
        <li key={key}>
          From
          <NumberBox
            money
            label={`Profit for step ${place + 1}`}
            value={step.profit}
            onCommit={(profit) => replace(key, { ...step, profit })}
          />
          profit, up to
          <NumberBox
            label={`Contracts for step ${place + 1}`}
            value={step.contracts}
            onCommit={(contracts) => replace(key, { ...step, contracts: Math.round(contracts) })}
          />
          contracts
          <RemoveButton label={`Remove step ${place + 1}`} onClick={() => remove(key)} />
        </li>
      ))}
    />
  );
}
