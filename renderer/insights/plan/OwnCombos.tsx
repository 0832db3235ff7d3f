/*
 * Lists the trader's own combinations and swaps the add button for a builder while one is being
 * put together. Saving and removing both go through setPrefs, and the list itself is read from the
 * insights, so it changes once those have been worked out with the new preferences. Opening a row
 * passes the whole list with the row's place in it.
 */
import { Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import type { ComboPart } from '../../../shared/edge/combos/comboParts';
import type { EdgeGroup } from '../../../shared/edge/edgeGroups';
import { CHOICE_LABEL, type Choice, groupKey, sameGroup } from '../../../shared/edge/plan/choices';
import { type InsightsPrefs, withCombo, withoutCombo } from '../../../shared/edge/plan/insightsPrefs';
import { useResultUnit } from '../../journal/resultUnit';
import { Button } from '../../kit/buttons/Button';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { onePress } from '../../kit/buttons/onePress';
import { focusAfter } from '../../kit/focus/focusAfter';
import { type ComboAction, ComboBuilder } from '../../simulator/ComboBuilder';
import type { Insights } from '../model/workOutInsights';
import { PlanGroup } from './PlanGroup';
import type { PlanChoices } from './usePlanChoices';

type OwnCombosProps = {
  insights: Insights;
  choices: PlanChoices;
  setPrefs: (change: (prefs: InsightsPrefs) => InsightsPrefs) => void;
  /**
   * The place is an index into the groups passed with it.
   */
  onOpen: (groups: readonly EdgeGroup[], place: number) => void;
};

/**
 * Each id is the choice that the combination is saved with. Neutral is labelled Save because it
 * keeps the combination without making the plan focus on it or avoid it.
 */
const ACTIONS: readonly ComboAction<Choice>[] = [
  { id: 'focus', label: CHOICE_LABEL.focus, tone: 'focus' },
  { id: 'avoid', label: CHOICE_LABEL.avoid, tone: 'avoid' },
  { id: 'neutral', label: 'Save' },
];

/** The combinations that the trader put together. */
export function OwnCombos({ insights, choices, setPrefs, onOpen }: OwnCombosProps) {
  const { value, format } = useResultUnit();
  const [isBuilding, setBuilding] = useState(false);
  // Empty while the builder is open, since the button isn't rendered then.
  const addButton = useRef<HTMLButtonElement>(null);
  // Focus has to wait for the state change: the button it goes to exists only after the builder
  // has closed. Both saving and cancelling end here, so keyboard users land on the button either
  // way.
  const endBuilding = () => focusAfter(() => setBuilding(false), addButton);
  const { customGroups, counted, dimensions, prefs } = insights;
  // Keeps the order of customGroups, so that a place in one is the same place in the other.
  const groups = customGroups.map(({ group }) => group);

  const save = (parts: ComboPart[], group: EdgeGroup, choice: Choice) => {
    // The inner prefs are the latest ones, not those of the insights, so a change made since the
    // last working out isn't lost. The groups passed along are those listed before this one is
    // added.
    setPrefs((prefs) => withCombo(prefs, { parts, group, choice }, groups));
    endBuilding();
  };

  // The builder offers its actions against the saved groups by sameGroup, because a group built
  // anew is a different object even when it means the same. A combination takes at least two
  // dimensions, so with one there is no button to add it.
  return (
    <section>
      <h3>Your combinations</h3>
      {groups.length === 0 && !isBuilding && (
        <p className="muted small">
          Build your own mix of groups, e.g. a strategy in a session on one side, and set it to Focus or Avoid.
        </p>
      )}
      {groups.length > 0 && (
        <ul>
          {customGroups.map(({ parts, group }, place) => (
            <PlanGroup
              key={groupKey(group)}
              group={group}
              choices={choices}
              format={format}
              onOpen={() => onOpen(groups, place)}
              action={
                <LinkButton
                  aria-label={`Remove ${group.key}`}
                  onClick={onePress(() => setPrefs((prefs) => withoutCombo(prefs, parts, group)))}
                >
                  Remove
                </LinkButton>
              }
            />
          ))}
        </ul>
      )}
      {isBuilding ? (
        <ComboBuilder
          trades={counted}
          dimensions={dimensions}
          minTrades={prefs.minTrades}
          value={value}
          format={format}
          actions={ACTIONS}
          isSaved={(group) => groups.some((saved) => sameGroup(saved, group))}
          onSave={save}
          onCancel={endBuilding}
        />
      ) : (
        dimensions.length > 1 && (
          <Button ref={addButton} icon={Plus} onClick={() => setBuilding(true)}>
            Add combination
          </Button>
        )
      )}
    </section>
  );
}
