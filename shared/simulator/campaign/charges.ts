/** A month of fees. */
const TRADING_DAYS_PER_MONTH = 21;

/** A fee on a day counted from the first day of the account. */
type FeeCharge = { at: number; fee: number };

/** A monthly fee falls due at the start of every month begun. */
export function charges(fee: number, days: number, monthly: boolean): FeeCharge[] {
  if (!(fee > 0)) return [];
  const months = monthly ? Math.max(1, Math.ceil(days / TRADING_DAYS_PER_MONTH)) : 1;
  return Array.from({ length: months }, (_, month) => ({ at: month * TRADING_DAYS_PER_MONTH, fee }));
}
