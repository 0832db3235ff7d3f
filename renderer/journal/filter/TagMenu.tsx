/*
 * Lets the trader tick tags, ask for trades that have none, and say whether all or any of the
 * ticks must match. The caller owns the choice: each click makes a new one from the current choice
 * and passes it on, and the label, the ticks and the active state follow from what comes back.
 */
import type { Tag, TagGroup } from '../../../shared/trades/tags';
import { Dropdown } from '../../kit/menus/Dropdown';
import { DropdownOption } from '../../kit/menus/DropdownOption';
import { CutText } from '../../kit/rows/CutText';
import { MatchSwitch } from './MatchSwitch';
import styles from './TagMenu.module.css';
import { choiceLabel, type TagChoice, type TagWords } from './tagChoice';

type TagMenuProps = {
  words: TagWords;
  groups: readonly TagGroup[];
  /** Each list stands under its name. */
  headed?: boolean;
  choice: TagChoice;
  onChange: (choice: TagChoice) => void;
};

export function TagMenu({ words, groups, headed = false, choice, onChange }: TagMenuProps) {
  const { chosen, orNone, match } = choice;
  // Asking for trades with none counts as a choice even without a ticked tag. The match doesn't
  // count, since without ticks it has nothing to apply to. The first menu option resets exactly
  // these two and leaves the match as it was.
  const isActive = chosen.length > 0 || orNone;

  // Ticking adds the id at the end, so the ids stand in the order of the clicks and not of the
  // list; unticking the first of two leaves the second. Both make a new array, because the current
  // one belongs to the caller's filter.
  const options = (tags: readonly Tag[]) =>
    tags.map((tag) => (
      <TagOption
        key={tag.id}
        tag={tag}
        ticked={chosen.includes(tag.id)}
        onToggle={(ticked) =>
          onChange({ ...choice, chosen: ticked ? [...chosen, tag.id] : chosen.filter((id) => id !== tag.id) })
        }
      />
    ));

  // The choice holds only ids, so the tags of all groups go along to make the label.
  return (
    <Dropdown
      label={choiceLabel(
        choice,
        groups.flatMap((group) => group.tags),
        words,
      )}
      role="dialog"
      active={isActive}
    >
      {() => (
        <>
          <div className={styles.match}>
            Trades with
            <MatchSwitch match={match} onChange={(next) => onChange({ ...choice, match: next })} />
            ticked
          </div>
          <div role="menu" aria-label={words.all}>
            <DropdownOption selected={!isActive} onSelect={() => onChange({ ...choice, chosen: [], orNone: false })}>
              {words.all}
            </DropdownOption>
            <DropdownOption multi selected={orNone} onSelect={() => onChange({ ...choice, orNone: !orNone })}>
              {words.none}
            </DropdownOption>
            {headed ? (
              groups.map((group) => (
                // biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a box and a legend of its own
                <div key={group.id} role="group" aria-label={group.name}>
                  <p className="caption">{group.name}</p>
                  {options(group.tags)}
                </div>
              ))
            ) : (
              <>
                <hr />
                {groups.map((group) => options(group.tags))}
              </>
            )}
          </div>
        </>
      )}
    </Dropdown>
  );
}

type TagOptionProps = { tag: Tag; ticked: boolean; onToggle: (ticked: boolean) => void };

/**
 * Reports the state that the click leads to, not the present one. A retired tag can be ticked like
 * the others and is merely marked.
 */
function TagOption({ tag, ticked, onToggle }: TagOptionProps) {
  return (
    <DropdownOption multi selected={ticked} onSelect={() => onToggle(!ticked)}>
      <CutText>{tag.name}</CutText>
      {tag.retired && <small className="end">retired</small>}
    </DropdownOption>
  );
}
