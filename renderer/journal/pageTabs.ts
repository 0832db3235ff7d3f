/** The tabs that the page root remembers for the Insights and Reports pages. */
export type EdgeTab = 'insights' | 'simulator';
export type ReportsTab = 'monthly' | 'weekly' | 'prop';

export function isEdgeTab(value: unknown): value is EdgeTab {
  return value === 'insights' || value === 'simulator';
}

export function isReportsTab(value: unknown): value is ReportsTab {
  return value === 'monthly' || value === 'weekly' || value === 'prop';
}
