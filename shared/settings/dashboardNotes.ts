/** The most characters that the journal keeps of the dashboard's notes. */
export const MAX_DASHBOARD_NOTES = 20_000;
