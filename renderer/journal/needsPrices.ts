/** Ends the hints of figures that come from price files, where there are none. */
export const NEEDS_PRICES = "Needs Sierra Chart's price data (Settings → Sierra Chart → MFE / MAE).";
