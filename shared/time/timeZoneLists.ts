/** The zones that the settings offer first. */
export const COMMON_ZONES: readonly { zone: string; label: string }[] = [
  { zone: 'America/New_York', label: 'New York (exchange time)' },
  { zone: 'America/Chicago', label: 'Chicago' },
  { zone: 'America/Denver', label: 'Denver' },
  { zone: 'America/Los_Angeles', label: 'Los Angeles' },
  { zone: 'Europe/London', label: 'London' },
  { zone: 'Europe/Berlin', label: 'Berlin / Paris' },
  { zone: 'Asia/Singapore', label: 'Singapore' },
  { zone: 'Asia/Hong_Kong', label: 'Hong Kong' },
  { zone: 'Asia/Tokyo', label: 'Tokyo' },
  { zone: 'Australia/Sydney', label: 'Sydney' },
  { zone: 'UTC', label: 'UTC' },
];

const common = new Set(COMMON_ZONES.map(({ zone }) => zone));

export const OTHER_ZONES: readonly string[] = Intl.supportedValuesOf('timeZone').filter((zone) => !common.has(zone));
