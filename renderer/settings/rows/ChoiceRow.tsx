/*
 * Joins a SettingRow and a Segmented: options, value and onChange go to the control, the rest to
 * the row, and the row's label names the control too.
 */
import { Segmented, type SegmentedProps } from '../../kit/choices/Segmented';
import { SettingRow, type SettingRowProps } from '../../kit/rows/SettingRow';

type ChoiceRowProps<Value extends string> = Omit<SettingRowProps, 'children'> &
  Pick<SegmentedProps<Value>, 'options' | 'value' | 'onChange'>;

/** A setting that is one of a few. */
export function ChoiceRow<Value extends string>({ options, value, onChange, ...row }: ChoiceRowProps<Value>) {
  return (
    <SettingRow {...row}>
      <Segmented label={row.label} options={options} value={value} onChange={onChange} />
    </SettingRow>
  );
}
