/*
 * Offers the prop accounts in a dropdown: all of them, a whole group, or single ones. It holds no
 * state: the label and the marks are worked out from `chosen`, and each pick sends a complete new
 * list through `onChange`. An empty list stands for all, so "All prop accounts" sends an empty
 * list rather than every name.
 */
import { Fragment } from 'react';
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import { toggled } from '../../shared/values/toggled';
import { Dropdown } from '../kit/menus/Dropdown';
import { DropdownOption } from '../kit/menus/DropdownOption';
import { choiceGroups, choiceLabel, isWhole } from './propChoice';
import { reportKey } from './reportKey';

type PropFilterProps = {
  reports: readonly PropAccountReport[];
  /** The names of the accounts shown; none means all. */
  chosen: readonly string[];
  onChange: (chosen: string[]) => void;
};

/** Which prop accounts the page shows. */
export function PropFilter({ reports, chosen, onChange }: PropFilterProps) {
  // Starts from the names already chosen, whereas a group's option replaces the whole list with
  // `group.names`.
  const toggle = (name: string) => onChange(toggled(chosen, name));
  return (
    <Dropdown label={choiceLabel(reports, chosen)} active={chosen.length > 0}>
      {() => (
        <>
          <DropdownOption selected={chosen.length === 0} onSelect={() => onChange([])}>
            All prop accounts
          </DropdownOption>
          {choiceGroups(reports).map((group) => (
            <Fragment key={group.label}>
              <hr />
              <p className="caption">{group.label}</p>
              <DropdownOption selected={isWhole(group, chosen)} onSelect={() => onChange(group.names)}>
                {group.all}
              </DropdownOption>
              {group.reports.map((report) => (
                <DropdownOption
                  key={reportKey(report)}
                  multi
                  selected={chosen.includes(report.name)}
                  onSelect={() => toggle(report.name)}
                >
                  {report.kept ? `${report.displayName} · deleted` : report.displayName}
                </DropdownOption>
              ))}
            </Fragment>
          ))}
        </>
      )}
    </Dropdown>
  );
}
