const FEW = 6;

/** For `axisLabel`: wide labels at the ends stay inside the plot, which so begins where the pane's title does. */
export const INSIDE_LABELS = {
  alignMinLabel: 'left',
  alignMaxLabel: 'right',
  // Any other last label would reach out of the plot, to the lowest amount.
  showMaxLabel: true,
} as const;

/** The same for days; a few stand in the middle under their own. */
export function dayLabels(days: readonly unknown[]): Partial<typeof INSIDE_LABELS> {
  return days.length > FEW ? INSIDE_LABELS : {};
}
