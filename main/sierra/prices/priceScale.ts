const TOLERANCE = 0.2;

/** The power of ten that a file's prices are multiplied by, told from one of them; undefined when none fits. */
export function priceScale(storedPrice: number, entryPrice: number): number | undefined {
  if (!(storedPrice > 0 && entryPrice > 0)) return undefined;
  const scale = 10 ** Math.round(Math.log10(storedPrice / entryPrice));
  return Math.abs(storedPrice / scale / entryPrice - 1) <= TOLERANCE ? scale : undefined;
}
