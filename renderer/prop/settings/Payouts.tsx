import { useState } from 'react';
import type { PropPayout } from '../../../shared/prop/propRules';
import { formatCurrency, formatDay } from '../../../shared/values/format';
import { readAmount } from '../../journal/figures/readAmount';
import { Button } from '../../kit/buttons/Button';
import { DateField } from '../../kit/fields/DateField';
import { MoneyBox } from '../../kit/fields/MoneyBox';
import { RemoveButton } from '../rules/RemoveButton';
import { RuleList } from '../rules/RuleList';
import styles from './Payouts.module.css';

type PayoutsProps = {
  payouts: readonly PropPayout[];
  onEdit: (edit: (payouts: readonly PropPayout[]) => PropPayout[]) => void;
};

/** The payouts that the trader has had from the account. */
export function Payouts({ payouts, onEdit }: PayoutsProps) {
  const [date, setDate] = useState('');
  const [amountText, setAmountText] = useState('');
  const amount = readAmount(amountText);
  const canAdd = date !== '' && !!amount;
  const add = () => {
    if (!canAdd) return;
    onEdit((now) => [...now, { date, amount }]);
    setAmountText('');
  };

  const byDate = payouts
    .map((payout, place) => ({ ...payout, place }))
    .toSorted((a, b) => a.date.localeCompare(b.date));
  return (
    <RuleList
      caption="Payouts"
      lines={byDate.map((payout) => (
        <li key={payout.place}>
          <span className="muted">{formatDay(payout.date)}</span>
          <b className="number">{formatCurrency(payout.amount)}</b>
          <RemoveButton
            title="Remove payout"
            label={`Remove the payout of ${formatDay(payout.date)}`}
            onClick={() => onEdit((now) => now.toSpliced(payout.place, 1))}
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
        <Button disabled={!canAdd} onClick={add}>
          Add payout
        </Button>
      </div>
    </RuleList>
  );
}
