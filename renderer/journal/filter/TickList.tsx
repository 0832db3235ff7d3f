import { toggled } from '../../../shared/values/toggled';
import { DropdownOption } from '../../kit/menus/DropdownOption';

type TickListProps = {
  /** What an empty selection stands for. */
  allLabel: string;
  options: readonly string[];
  textOf: (option: string) => string;
  selected: readonly string[];
  onChange: (selected: string[]) => void;
};

/** The panel of a menu in which several can be ticked; nothing ticked means all. */
export function TickList({ allLabel, options, textOf, selected, onChange }: TickListProps) {
  return (
    <>
      <DropdownOption selected={selected.length === 0} onSelect={() => onChange([])}>
        {allLabel}
      </DropdownOption>
      {options.length > 0 && <hr />}
      {options.map((option) => (
        <DropdownOption
          key={option}
          multi
          selected={selected.includes(option)}
          // In one order, so that the same choice is always the same filter.
          onSelect={() => onChange(toggled(selected, option).sort())}
        >
          {textOf(option)}
        </DropdownOption>
      ))}
    </>
  );
}
