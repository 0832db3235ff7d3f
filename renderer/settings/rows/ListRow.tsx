/*
 * Joins a SettingRow and a Select: the four props of the control are taken out, the rest go to the
 * row, and its label names the list too.
 */
import { Select, type SelectProps } from '../../kit/choices/Select';
import { SettingRow, type SettingRowProps } from '../../kit/rows/SettingRow';

type ListRowProps<Value extends string> = Omit<SettingRowProps, 'children'> & SelectProps<Value>;

/** A setting that is one of a list. */
export function ListRow<Value extends string>({ options, value, onChange, disabled, ...row }: ListRowProps<Value>) {
  return (
    <SettingRow {...row}>
      <Select label={row.label} options={options} value={value} onChange={onChange} disabled={disabled} />
    </SettingRow>
  );
}
