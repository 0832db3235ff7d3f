/*
 * Catches errors thrown while the page below it renders, and shows a message in its place. React
 * calls `getDerivedStateFromError` first, so `render` leaves out the children, and then
 * `componentDidCatch` for the log. Nothing here sets `failed` back, so showing a page again takes
 * a fresh mount, for example under a new `key`.
 */
import { TriangleAlert } from 'lucide-react';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { kestrune } from '../../../bridge/client';
import { EmptyState } from '../../kit/messages/EmptyState';
import { traceOf } from '../uncaught';

/** Keeps the failure of one page from taking the frame and the other pages with it. */
export class PageErrorBoundary extends Component<{ children: ReactNode }, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError(): { failed: boolean } {
    return { failed: true };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    console.error('Page crashed', error, componentStack);
    kestrune.logError(`Page crashed: ${traceOf(error)}${componentStack ?? ''}`);
  }

  override render(): ReactNode {
    if (!this.state.failed) return this.props.children;
    return (
      <EmptyState icon={TriangleAlert} title="This page hit a problem" failed>
        Your trades are safe. Try another page, or restart the app.
      </EmptyState>
    );
  }
}
