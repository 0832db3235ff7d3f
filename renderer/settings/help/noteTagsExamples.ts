/** The order notes that the guide teaches with. The journal's own reader must take them as the guide says. */
export const LONG_STOP = '7390.25';
export const LONG_NOTE = `${LONG_STOP} | Strategy=Opening range; Review=Held to plan, Patience 4; RSI: 63.4; ATR: 121.25`;
export const SHORT_NOTE = '7402.50 | Strategy=Failed breakout; RSI: 71.8';
