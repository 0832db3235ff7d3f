/*
 * Joins a SettingRow and a Switch: checked, onChange and disabled go to the switch, the rest to
 * the row, whose label names both.
 */
import { Switch, type SwitchProps } from '../../kit/choices/Switch';
import { SettingRow, type SettingRowProps } from '../../kit/rows/SettingRow';

type SwitchRowProps = Omit<SettingRowProps, 'children'> & SwitchProps;

/** A setting that is on or off. */
export function SwitchRow({ checked, onChange, disabled, ...row }: SwitchRowProps) {
  return (
    <SettingRow {...row}>
      <Switch label={row.label} checked={checked} onChange={onChange} disabled={disabled} />
    </SettingRow>
  );
}
