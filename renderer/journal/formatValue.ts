const valueFormat = new Intl.NumberFormat('en-US', { maximumFractionDigits: 4, useGrouping: false });

/** A trade's own number, such as an RSI reading, as every page writes it. */
export function formatValue(value: number): string {
  return valueFormat.format(value);
}
