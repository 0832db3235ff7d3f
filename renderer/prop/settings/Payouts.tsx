/*
 * Lists the payouts of an account by date and adds new ones from a date and an amount typed below
 * the list. Both drafts stay in local state until `add` passes them to `useListEdits`, which hands
 * the whole new list to `onChange`. The list is sorted for display alone; the stored order is left
 * as it is.
 */
import { useState } from 'react';
import type { PropPayout } from '../../../shared/prop/propRules';
import { formatCurrency, formatDay } from '../../../shared/values/format';
import { readAmount } from '../../journal/figures/readAmount';
import { Button } from '../../kit/buttons/Button';
import { DateField } from '../../kit/fields/DateField';
import { MoneyBox } from '../../kit/fields/MoneyBox';
import { RemoveButton } from '../rules/RemoveButton';
import { RuleList } from '../rules/RuleList';
import { useListEdits } from '../rules/useListEdits';
import styles from './Payouts.module.css';

type PayoutsProps = {
  payouts: readonly PropPayout[];
  onChange: (payouts: PropPayout[]) => void;
};

/** The payouts that the trader has had from the account. */
export function Payouts({ payouts, onChange }: PayoutsProps) {
  // Keeps its value after a payout is added, whereas the amount is cleared.
  const [date, setDate] = useState('');
  const [amountText, setAmountText] = useState('');
  const amount = readAmount(amountText, true);
  // `!!amount` turns down an empty text, an unreadable one and 0 alike. As both are constants, the
  // check of `canAdd` in `add` also tells TypeScript that `amount` is a number.
  const canAdd = date !== '' && !!amount;
  // Without an order a new payout goes to the end of the stored list, whatever its date.
  const { entries, remove, add: addEntry } = useListEdits(payouts, onChange);
  const add = () => {
    // Enter in the amount box comes here as well, and the disabled button doesn't hold that back.
    if (!canAdd) return;
    addEntry({ date, amount });
    setAmountText('');
  };

  return (
    <RuleList
      caption="Payouts"
      lines={byDate(entries).map(({ key, value: payout }) => (
        <li key={key}>
          <span className="muted">{formatDay(payout.date)}</span>
          <b className="number">{formatCurrency(payout.amount)}</b>
          <RemoveButton
            title="Remove payout"
            label={`Remove the payout of ${formatDay(payout.date)}`}
            onClick={() => remove(key)}
          />
        </li>
      ))}
    >
      <div className={styles.add}>
        <DateField aria-label="Payout date" value={date} onChange={setDate} />
        <MoneyBox money>
          <input
            type="text"
            inputMode="decimal"
            aria-label="Payout amount"
            placeholder="Amount"
            value={amountText}
            onChange={({ target }) => setAmountText(target.value)}
            onKeyDown={({ key }) => {
              if (key === 'Enter') add();
            }}
          />
        </MoneyBox>
        <Button
          disabled={!canAdd}
          title={canAdd ? undefined : date === '' ? 'Enter the date first' : 'Enter the amount first'}
          onClick={add}
        >
          Add payout
        </Button>
      </div>
    </RuleList>
  );
}

/** They are stored in the order of entry. */
function byDate<Entry extends { value: PropPayout }>(entries: readonly Entry[]): Entry[] {
  // Sorts the entries with their keys, not the bare payouts, so a line's remove button still names
  // the right stored payout. The dates are compared as text, which needs the year first, then
  // month and day. Payouts of the same day keep their order of entry, as the sort is stable.
  return entries.toSorted((a, b) => a.value.date.localeCompare(b.value.date));
}
