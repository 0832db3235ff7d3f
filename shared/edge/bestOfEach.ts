import type { TagGroup } from '../trades/tags';
import type { Dimension } from './dimension';
import type { EdgeGroup } from './edgeGroups';
import { singular } from './rTexts';
import { tagDimensionId } from './tagDimensions';

type Highlight = {
  /** The dimension's id. */
  dimension: string;
  label: string;
  /** Of the dimension's groups, in their order. */
  best: EdgeGroup | null;
  /** Why there is none: too few trades, mostly those of one year, or enough of them that made nothing. */
  lacks: 'trades' | 'years' | 'gain';
};

const HIGHLIGHTS = [
  { dimension: 'weekday', label: 'Best weekday' },
  { dimension: 'session', label: 'Best session' },
  { dimension: 'hour', label: 'Best hour' },
  { dimension: 'month', label: 'Best month' },
];

/** The surest winning group of the trader's strategies and of each time. */
export function bestOfEach(
  dimensions: readonly Dimension[],
  /** By the dimension's id. */
  groups: ReadonlyMap<string, readonly EdgeGroup[]>,
  tagGroups: readonly TagGroup[],
): Highlight[] {
  const strategies = new Set(tagGroups.filter(({ kind }) => kind === 'strategy').map(({ id }) => tagDimensionId(id)));
  const strategy = dimensions.find(({ id }) => strategies.has(id));
  const own = strategy ? [{ dimension: strategy.id, label: `Best ${singular(strategy.title)}` }] : [];
  return [...own, ...HIGHLIGHTS].map(({ dimension, label }) => {
    const ofIt = groups.get(dimension) ?? [];
    const winning = ofIt.filter(({ reliable, average }) => reliable && (average ?? 0) > 0);
    const best = winning.reduce<EdgeGroup | null>(
      (best, group) => (best && best.score >= group.score ? best : group),
      null,
    );
    return { dimension, label, best, lacks: lackOf(ofIt) };
  });
}

function lackOf(groups: readonly EdgeGroup[]): Highlight['lacks'] {
  const tested = groups.filter(({ thin }) => thin !== 'fewTrades');
  if (tested.length === 0) return 'trades';
  return tested.some(({ thin, average }) => thin === 'oneYear' && (average ?? 0) > 0) ? 'years' : 'gain';
}
