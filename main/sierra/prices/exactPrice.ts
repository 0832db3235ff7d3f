const TOLERANCE = 1e-7;

/** Price files hold 32-bit floats: 2651.30004 there is the tick 2651.3. A price between two ticks stays as it is. */
export function exactPrice(price: number, ticksPerPoint: number): number {
  const tick = Math.round(price * ticksPerPoint) / ticksPerPoint;
  return Math.abs(tick - price) <= price * TOLERANCE ? tick : price;
}
