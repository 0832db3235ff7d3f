/*
 * Sums up a list of ticks on the button that opens it.
 */
import { Dropdown } from '../../kit/menus/Dropdown';
import { TickList } from './TickList';

type MultiSelectProps = {
  allLabel: string;
  /** Names several of them: "3 symbols". */
  unit: string;
  options: readonly string[];
  textOf?: (option: string) => string;
  selected: readonly string[];
  onChange: (selected: string[]) => void;
};

/**
 * The unit serves the button alone; all else goes on to the list unchanged. Without textOf,
 * options show as they are.
 */
export function MultiSelect({ unit, textOf = String, ...list }: MultiSelectProps) {
  const [first, ...more] = list.selected;
  let label = list.allLabel;
  // None selected reads "All symbols", one reads as its own text, and three read "3 symbols".
  if (first !== undefined) label = more.length === 0 ? textOf(first) : `${list.selected.length} ${unit}`;
  return (
    <Dropdown label={label} active={first !== undefined}>
      {() => <TickList {...list} textOf={textOf} />}
    </Dropdown>
  );
}
