import { SettingRow, type SettingRowProps } from '../../kit/controls/SettingRow';
import { Switch, type SwitchProps } from '../../kit/controls/Switch';

type SwitchRowProps = Omit<SettingRowProps, 'children'> & SwitchProps;

/** A setting that is on or off. */
export function SwitchRow({ checked, onChange, disabled, ...row }: SwitchRowProps) {
  return (
    <SettingRow {...row}>
      <Switch label={row.label} checked={checked} onChange={onChange} disabled={disabled} />
    </SettingRow>
  );
}
