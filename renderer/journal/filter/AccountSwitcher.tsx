/*
 * Shows which accounts the page's filter lets through and offers the list to tick others. Nothing
 * is kept here: the button's text is worked out from the selection on each render, and a new
 * selection goes straight to the caller.
 */
import { ChevronsUpDown, Wallet } from 'lucide-react';
import { Dropdown } from '../../kit/menus/Dropdown';
import { useAccountChoices } from '../accountChoices';
import styles from './AccountSwitcher.module.css';
import { TickList } from './TickList';

type AccountSwitcherProps = {
  /** The accounts of the page's filter; none means all. */
  selected: readonly string[];
  onChange: (selected: string[]) => void;
};

/** The filter's accounts, at hand in the side menu. */
export function AccountSwitcher({ selected, onChange }: AccountSwitcherProps) {
  const accounts = useAccountChoices();
  // An account that isn't among the choices, or whose display name is empty, shows under its plain
  // name; with ?? an empty display name would leave the button blank.
  const textOf = (name: string) => accounts.find((account) => account.name === name)?.displayName || name;
  const [first, ...more] = selected;
  let current = `All accounts · ${accounts.length}`;
  // One account shows by its text, three as "3 accounts".
  if (first !== undefined) current = more.length === 0 ? textOf(first) : `${selected.length} accounts`;
  return (
    <div className={styles.switcher}>
      <Dropdown
        label={
          <>
            <Wallet aria-hidden />
            <span>
              <small>Account</small>
              {current}
            </span>
            <ChevronsUpDown aria-hidden />
          </>
        }
        title={current}
        chevron={false}
        buttonClassName={styles.button}
      >
        {() => (
          <TickList
            allLabel="All accounts"
            options={accounts.map(({ name }) => name)}
            textOf={textOf}
            selected={selected}
            onChange={onChange}
          />
        )}
      </Dropdown>
    </div>
  );
}
