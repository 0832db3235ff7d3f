/*
 * Splits the tag groups by kind into a menu for strategies and one for checklist items. It
 * translates between the filter, which holds the fields of both, and the smaller choice that a
 * menu edits: each menu gets its three fields under common names, and its answer is written back
 * beside the other menu's fields, which stay untouched.
 */
import type { TagGroup } from '../../../shared/trades/tags';
import type { TagFilter } from '../../../shared/trades/tradeFilter';
import { TagMenu } from './TagMenu';

const STRATEGY_WORDS = { all: 'All strategies', none: 'No strategy', unit: 'strategies' };
const CHECKLIST_WORDS = { all: 'All checklist items', none: 'No checklist items', unit: 'checklist items' };

type TagFiltersProps = { groups: readonly TagGroup[]; filter: TagFilter; onChange: (filter: TagFilter) => void };

/** The strategies and the checklist items to show; each menu only while its lists hold something. */
export function TagFilters({ groups, filter, onChange }: TagFiltersProps) {
  // Dropping empty groups before the split also keeps headings with nothing under them out of the
  // checklist menu.
  const filled = groups.filter((group) => group.tags.length > 0);
  const ofKind = (kind: TagGroup['kind']) => filled.filter((group) => group.kind === kind);
  const strategies = ofKind('strategy');
  // Pre-trade lists come before the other checklists wherever they stand among the groups; within
  // a kind the given order stays.
  const checklists = [...ofKind('pretrade'), ...ofKind('checklist')];

  return (
    <>
      {strategies.length > 0 && (
        <TagMenu
          words={STRATEGY_WORDS}
          groups={strategies}
          choice={{ chosen: filter.strategies, orNone: filter.noStrategy, match: filter.strategyMatch }}
          onChange={({ chosen, orNone, match }) =>
            onChange({ ...filter, strategies: chosen, noStrategy: orNone, strategyMatch: match })
          }
        />
      )}
      {checklists.length > 0 && (
        <TagMenu
          words={CHECKLIST_WORDS}
          groups={checklists}
          headed
          choice={{ chosen: filter.checklist, orNone: filter.noChecklist, match: filter.checklistMatch }}
          onChange={({ chosen, orNone, match }) =>
            onChange({ ...filter, checklist: chosen, noChecklist: orNone, checklistMatch: match })
          }
        />
      )}
    </>
  );
}
