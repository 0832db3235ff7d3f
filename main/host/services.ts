import type { Host } from '../platform/host';
import type { Journal } from '../store/database';
import type { Handle, Send } from './handle';

/** What every family of bridge handlers is given at start-up. */
export type Services = {
  /** Forwards to the connection that is open at the moment of the call; a restore swaps it. */
  journal: Journal;
  handle: Handle;
  host: Host;
  send: Send;
};
