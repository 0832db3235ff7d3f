import { Component, type ErrorInfo, type ReactNode } from 'react';
import { kestrune } from '../../../bridge/client';
import { traceOf } from './traceOf';

type ErrorBoundaryProps = {
  /** What the log calls the part. */
  name: string;
  /** Stands in its place after a failure. */
  instead: ReactNode;
  children: ReactNode;
};

/** Keeps the failure of one part of the window from taking the others with it. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError(): { failed: boolean } {
    return { failed: true };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    console.error(`${this.props.name} crashed`, error, componentStack);
    kestrune.logError(`${this.props.name} crashed: ${traceOf(error)}${componentStack ?? ''}`);
  }

  override render(): ReactNode {
    return this.state.failed ? this.props.instead : this.props.children;
  }
}
