/** No trade has a price, a size or an amount beyond it. One from a damaged file would spoil every total. */
export const LARGEST_AMOUNT = 1e9;
