/*
 * Edits the starting balance, where null stands for none entered. The empty field then shows the
 * usual balance, rounded to whole units, and a line below tells where it comes from.
 */
import { formatNumber } from '../../../shared/values/format';
import { MONEY } from '../fields/numberRange';
import { RangeInput } from '../fields/RangeInput';
import { RailGroup } from './RailGroup';
import type { RailGroupProps } from './RulesRail';

type StartGroupProps = RailGroupProps & { accountBalance: number | null; usualBalance: number };

/**
 * accountBalance only decides the wording of that line; the number shown is usualBalance.
 */
export function StartGroup({ settings, onChange, accountBalance, usualBalance }: StartGroupProps) {
  return (
    <RailGroup title="Starting balance">
      <RangeInput
        label="Starting balance"
        range={MONEY}
        value={settings.startBalance}
        onChange={(startBalance) => onChange({ startBalance })}
        empty={formatNumber(Math.round(usualBalance))}
      />
      {settings.startBalance === null && (
        <p className="small muted">{accountBalance === null ? 'Default' : 'From your accounts’ starting balances'}</p>
      )}
    </RailGroup>
  );
}
