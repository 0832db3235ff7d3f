import { kestrune } from '../../bridge/client';
import { RequestError } from '../../bridge/requestError';
import { traceOf } from '../kit/messages/traceOf';

/** Sends whatever nothing in the page catches to the log. */
export function logUncaught(): void {
  window.addEventListener('error', ({ error, message }) => {
    // The browser only remarks that a layout takes it another frame.
    if (!message.startsWith('ResizeObserver loop')) kestrune.logError(`Uncaught: ${traceOf(error ?? message)}`);
  });
  window.addEventListener('unhandledrejection', ({ reason }) => kestrune.logError(`Uncaught: ${traceOf(reason)}`));
}

/** Without an answer to one of these the trader lacks something, but has lost nothing. */
const CHANGES_NOTHING = /^(get|list|is|preview|open|show|identify|check|download)[A-Z]/;

/** True for the failure of a request that was to change something. */
export function isLostChange(reason: unknown): boolean {
  return reason instanceof RequestError && !CHANGES_NOTHING.test(reason.operation);
}
