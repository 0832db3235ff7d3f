export type ColorStop = { offset: number; color: string };

/** Runs from the top (offset 0) to the bottom (offset 1) of the shape it paints. */
export function verticalGradient(colorStops: ColorStop[]) {
  return { type: 'linear' as const, x: 0, y: 0, x2: 0, y2: 1, colorStops };
}

/** Where zero lies in a shape between two values, as a share of its height from the top. */
function zeroOffset(top: number, bottom: number): number {
  if (top === bottom) return top > 0 ? 1 : 0;
  return Math.min(1, Math.max(0, top / (top - bottom)));
}

/**
 * Stops that change colour sharply at zero. `top` and `bottom` are those of the painted shape: for an area filled to
 * zero they include zero.
 */
export function zeroSplitStops(top: number, bottom: number, above: string, below: string): ColorStop[] {
  const offset = zeroOffset(top, bottom);
  return [
    { offset: 0, color: above },
    { offset, color: above },
    { offset, color: below },
    { offset: 1, color: below },
  ];
}
