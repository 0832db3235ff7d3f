/** When a search or filter finds nothing. */
export const NOTHING_LISTED = 'No trades to show.';
