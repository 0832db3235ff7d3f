/*
 * Lets the trader pick a dimension, or their own combinations, and choose groups of it to take
 * only or to skip. The picked entry decides which groups are worked out for the list, while the
 * chips show the choices from all dimensions. Choices go into the simulator's settings, but
 * combinations are saved in the Insights preferences. A combination made in the builder can be
 * saved and chosen in one step.
 */
import { useMemo, useRef, useState } from 'react';
import type { ComboPart } from '../../../shared/edge/combos/comboParts';
import { customCombo } from '../../../shared/edge/combos/customCombo';
import type { Dimension } from '../../../shared/edge/dimension';
import { type EdgeGroup, edgeGroups } from '../../../shared/edge/edgeGroups';
import { sameGroup } from '../../../shared/edge/plan/choices';
import { type ChoiceList, toggleGroup } from '../../../shared/simulator/settings/groupChoice';
import { netPnl } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatCurrency } from '../../../shared/values/format';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Select } from '../../kit/choices/Select';
import { focusAfter } from '../../kit/focus/focusAfter';
import { type ComboAction, ComboBuilder } from '../ComboBuilder';
import { useInsightsPrefs } from '../useInsightsPrefs';
import { GroupChips } from './GroupChips';
import { GroupList } from './GroupList';
import { RailGroup } from './RailGroup';
import type { RailGroupProps } from './RulesRail';

type TakeSkipGroupProps = RailGroupProps & {
  trades: readonly StoredTrade[];
  dimensions: readonly Dimension[];
};

type SimComboAction = ChoiceList | 'save';

/**
 * The first two ids are also the names of the lists in the settings, so saveCombo can use them as
 * keys once 'save' is ruled out.
 */
const SIM_COMBO_ACTIONS: readonly ComboAction<SimComboAction>[] = [
  { id: 'keep', label: 'Only take', tone: 'focus' },
  { id: 'skip', label: 'Skip', tone: 'avoid' },
  { id: 'save', label: 'Save' },
];

/** Stands for the trader's own combinations among the dimensions. */
const COMBOS = '__combos';

/** Takes only some groups of trades, or leaves some out. */
export function TakeSkipGroup({ settings, onChange, trades, dimensions }: TakeSkipGroupProps) {
  const [picked, pick] = useState<string | null>(null);
  const [isBuilding, setBuilding] = useState(false);
  const addButton = useRef<HTMLButtonElement>(null);
  // The add button is not rendered while the builder is open, so it can take the focus only after
  // this change has been drawn.
  const endBuilding = () => focusAfter(() => setBuilding(false), addButton);
  const [prefs, setPrefs] = useInsightsPrefs();
  const hasCombos = dimensions.length > 1;
  // Combinations need at least two dimensions. If they drop below that while picked, the view
  // falls back to a dimension.
  const showsCombos = picked === COMBOS && hasCombos;
  // The first dimension stands in while nothing is picked or the picked one is gone; undefined
  // only when there are none.
  const dimension = dimensions.find(({ id }) => id === picked) ?? dimensions[0];

  const { customCombos } = prefs;
  const groups = useMemo(() => {
    if (!showsCombos) return dimension ? edgeGroups(trades, dimension, netPnl, 1) : [];
    // A combination for which customCombo returns nothing is left out of the list but stays in the
    // preferences.
    return customCombos.flatMap((parts) => customCombo(trades, dimensions, parts, netPnl, 1) ?? []);
  }, [showsCombos, trades, dimension, dimensions, customCombos]);

  const toggle = (list: ChoiceList, id: string, key: string) => onChange(toggleGroup(settings, list, id, key));
  // Compares with the groups on show, which are the combinations whenever the builder is open.
  const isSaved = (group: EdgeGroup) => groups.some((saved) => sameGroup(saved, group));
  const saveCombo = (parts: ComboPart[], group: EdgeGroup, action: SimComboAction) => {
    // Adds to the latest preferences, and only if the group isn't listed yet, so that choosing a
    // saved one makes no duplicate.
    if (!isSaved(group)) setPrefs((now) => ({ ...now, customCombos: [...now.customCombos, parts] }));
    // A toggle would take a chosen group out again: with 'skip' for a group already in the skip
    // list, nothing may happen.
    if (action !== 'save' && !settings[action][group.dimension]?.includes(group.key)) {
      toggle(action, group.dimension, group.key);
    }
    endBuilding();
  };

  const options = dimensions.map(({ id, title }) => ({ value: id, label: title }));
  return (
    <RailGroup title="Only take / skip">
      <Select
        label="Choose what to filter by"
        options={hasCombos ? [...options, { value: COMBOS, label: 'Your combinations' }] : options}
        value={showsCombos ? COMBOS : (dimension?.id ?? '')}
        onChange={pick}
      />
      <GroupList groups={groups} settings={settings} onToggle={toggle} />
      {/* Below the list, which would move from under the pointer. */}
      <GroupChips settings={settings} dimensions={dimensions} onToggle={toggle} />
      {showsCombos && groups.length === 0 && !isBuilding && (
        <p className="small muted">No combinations yet: add one to take only or skip its trades.</p>
      )}
      {showsCombos && !isBuilding && (
        <LinkButton ref={addButton} onClick={() => setBuilding(true)}>
          + Add combination
        </LinkButton>
      )}
      {showsCombos && isBuilding && (
        <ComboBuilder
          trades={trades}
          dimensions={dimensions}
          minTrades={1}
          value={netPnl}
          format={formatCurrency}
          actions={SIM_COMBO_ACTIONS}
          isSaved={isSaved}
          onSave={saveCombo}
          onCancel={endBuilding}
        />
      )}
      <p className="small muted">
        Tick to take only those; the ⊘ button skips them. Nothing chosen: every trade.
        {showsCombos && ' Your combinations are the same as in Insights → Rules report.'}
      </p>
    </RailGroup>
  );
}
