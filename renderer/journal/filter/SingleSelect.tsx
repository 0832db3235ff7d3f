/*
 * Offers a menu for exactly one choice, which closes once it is made. The order of the options
 * matters: the button counts as active whenever the value differs from the first.
 */
import type { Option } from '../../kit/display/displayPrefs';
import { Dropdown } from '../../kit/menus/Dropdown';
import { DropdownOption } from '../../kit/menus/DropdownOption';

type SingleSelectProps<Value extends string> = {
  /** The first holds nothing back. */
  options: readonly Option<Value>[];
  value: Value;
  onChange: (value: Value) => void;
};

export function SingleSelect<Value extends string>({ options, value, onChange }: SingleSelectProps<Value>) {
  const usual = options[0];
  // A value that isn't among the options borrows the first one's label, but the menu still shows
  // as active.
  const current = options.find((option) => option.value === value) ?? usual;
  return (
    <Dropdown label={current?.label} active={value !== usual?.value}>
      {(close) =>
        options.map((option) => (
          <DropdownOption
            key={option.value}
            selected={option.value === value}
            onSelect={() => {
              onChange(option.value);
              close();
            }}
          >
            {option.label}
          </DropdownOption>
        ))
      }
    </Dropdown>
  );
}
