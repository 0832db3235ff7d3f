/*
 * Offers the switch for importing deleted trades again, once its value is loaded. A press is sent
 * over the bridge first, and the answer, not the value pressed, goes into the loaded record; a
 * call that throws leaves the record as it was.
 */
import { kestrune } from '../../../bridge/client';
import type { Loaded } from '../../kit/background/useLoaded';
import { SwitchRow } from '../rows/SwitchRow';
import { WhenLoaded } from '../rows/WhenLoaded';

export function AllowReimport({ allow }: { allow: Loaded<boolean> }) {
  return (
    <WhenLoaded record={allow}>
      {(isOn) => (
        <SwitchRow
          label="Allow deleted trades to be imported again"
          help={
            isOn
              ? 'On: importing a Sierra Chart file that has a deleted trade removes the deleted copy for good (with its notes, tags and screenshots) and adds the trade as new.'
              : 'Off: deleted trades stay out of your journal, even if you import the same Sierra Chart file again.'
          }
          checked={isOn}
          onChange={async (next) => allow.setValue(await kestrune.setAllowReimport(next))}
        />
      )}
    </WhenLoaded>
  );
}
