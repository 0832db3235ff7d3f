/*
 * Renders its children until one of them throws during rendering, then shows a message in their
 * place and logs the error. The failed flag stays on until resetKey changes, which gives the next
 * page a fresh try.
 */
import { TriangleAlert } from 'lucide-react';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { kestrune } from '../../../bridge/client';
import { EmptyState } from '../controls/EmptyState';

type PageErrorBoundaryProps = { resetKey: string; children: ReactNode };
/**
 * The last key seen is kept in state because getDerivedStateFromProps is static and is not given
 * the previous props.
 */
type PageErrorBoundaryState = { failed: boolean; resetKey: string };

/** Keeps the failure of one page from taking the frame and the other pages with it. */
export class PageErrorBoundary extends Component<PageErrorBoundaryProps, PageErrorBoundaryState> {
  override state: PageErrorBoundaryState = { failed: false, resetKey: this.props.resetKey };

  static getDerivedStateFromError(): Partial<PageErrorBoundaryState> {
    return { failed: true };
  }

  static getDerivedStateFromProps(
    { resetKey }: PageErrorBoundaryProps,
    state: PageErrorBoundaryState,
  ): PageErrorBoundaryState | null {
    // React also calls this on the render that follows an error. With an unchanged key it has to
    // leave the state alone, or the flag would be wiped and the broken page rendered again.
    return resetKey === state.resetKey ? null : { failed: false, resetKey };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    console.error('Page crashed', error, componentStack);
    // Anything can be thrown, so a value that is not an Error is turned into text.
    const reason = error instanceof Error ? (error.stack ?? error.message) : String(error);
    kestrune.logError(`Page crashed: ${reason}${componentStack ?? ''}`);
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
