import type { StoredTrade } from '../../trades/trade';
import { type ComboSetting, comboGroup } from '../combos/comboGroup';
import { type Dimension, keyTest } from '../dimension';
import { dimensionById, partsById } from '../dimensionById';
import type { EdgeGroup } from '../edgeGroups';
import { type GroupRef, type PlanChoice, sameGroup } from './choices';
import type { PlanGroups } from './planQuestion';

/** The groups that the trader set to focus and to avoid, in the order of the choices. */
export function chosenGroups(
  choices: readonly PlanChoice[],
  /** Those already worked out. */
  known: readonly EdgeGroup[],
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  setting: ComboSetting,
): PlanGroups<EdgeGroup> {
  const chosen = (wanted: PlanChoice['choice']) =>
    choices
      .filter(({ choice }) => choice === wanted)
      .map((choice) => known.find((group) => sameGroup(group, choice)) ?? lookUp(choice, trades, dimensions, setting));
  return { focus: chosen('focus'), avoid: chosen('avoid') };
}

/** A group that isn't among those found by themselves, such as a combination with few trades. */
function lookUp(
  { dimension: id, key }: GroupRef,
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  setting: ComboSetting,
): EdgeGroup {
  const dimension = dimensionById(dimensions, id);
  const own = dimension ? trades.filter(keyTest(dimension, key)) : [];
  const group = comboGroup(partsById(dimensions, id), [key], own, setting);
  return { ...group, dimension: id, dimensionTitle: dimension?.title ?? '' };
}
