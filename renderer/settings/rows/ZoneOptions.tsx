import { COMMON_ZONES, OTHER_ZONES } from '../../../shared/time/timeZoneLists';
import { PC_ZONE } from '../../../shared/time/zoneTime';

/** The options of a `select` for the platform's time zone; the empty value stands for this PC's. */
export function ZoneOptions() {
  return (
    <>
      <option value="">This PC ({readable(PC_ZONE)})</option>
      <optgroup label="Common">
        {COMMON_ZONES.map(({ zone, label }) => (
          <option key={zone} value={zone}>
            {label}
          </option>
        ))}
      </optgroup>
      <optgroup label="All time zones">
        {OTHER_ZONES.map((zone) => (
          <option key={zone} value={zone}>
            {readable(zone)}
          </option>
        ))}
      </optgroup>
    </>
  );
}

function readable(zone: string): string {
  return zone.replaceAll('_', ' ');
}
