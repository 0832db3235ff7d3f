/*
 * Supplies no overview panes: the argument is ignored and the record is empty.
 */
import type { ReactNode } from 'react';
import type { OverviewPaneId } from './paneIds';

export function useOverviewPanes(_: unknown): Partial<Record<OverviewPaneId, ReactNode>> {
  return {};
}
