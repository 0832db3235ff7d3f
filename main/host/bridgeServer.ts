import { decode, decodeArguments, encode } from '../../bridge/codec';
import type { ChannelOf, MessageName, RequestName } from '../../bridge/operations';
import { PART_REQUEST, PARTS_MARK } from '../../bridge/wire';
import type { BridgeAnswer } from '../platform/host';
import type { Handle } from './handle';
import { createListParts, isLongList } from './listParts';

/** Registers the listener of a one-way message; its value comes unchecked from the page. */
export type Receive = <Name extends MessageName>(channel: ChannelOf<Name>, listener: (value: unknown) => void) => void;

export type BridgeServer = {
  handle: Handle;
  receive: Receive;
  answer(channel: string, text: string): Promise<BridgeAnswer>;
  /**
   * Does a request that takes no arguments before the page makes it. The page's first one gets the result if `state`
   * still is what it was before.
   */
  workAhead(channel: ChannelOf<RequestName>, state: () => string): void;
  take(text: string): void;
  /** Called when the page begins to load: what an earlier one has not fetched is dropped. */
  pageLoads(): void;
};

/** The back end's end of the bridge. */
export function createBridgeServer(): BridgeServer {
  const parts = createListParts();
  const handlers = new Map<string, (...args: never[]) => unknown>([[PART_REQUEST, parts.take]]);
  const receivers = new Map<string, (value: unknown) => void>();
  const doneAhead = new Map<string, { value: unknown; isCurrent: () => boolean }>();

  async function answer(channel: string, text: string): Promise<BridgeAnswer> {
    try {
      const done = doneAhead.get(channel);
      doneAhead.delete(channel);
      const value = await (done?.isCurrent() ? done.value : call(channel, decodeArguments(text)));
      return { ok: true, text: isLongList(value) ? PARTS_MARK + encode(parts.keep(value)) : encode(value) };
    } catch (error) {
      // Refusals that the trader is to read are answers: what comes here is a fault, or a journal that can't be used.
      console.error(`The request ${channel} failed`, error);
      return { ok: false, text: encode(error instanceof Error ? error.message : String(error)) };
    }
  }

  function call(channel: string, values: readonly unknown[]): unknown {
    const handler = handlers.get(channel);
    if (handler === undefined) throw new Error(`Unknown request ${channel}`);
    return Reflect.apply(handler, undefined, values);
  }

  return {
    handle: (channel, listener) => void handlers.set(channel, listener),
    receive: (channel, listener) => void receivers.set(channel, listener),
    answer,
    workAhead(channel, state) {
      try {
        const before = state();
        doneAhead.set(channel, { value: call(channel, []), isCurrent: () => state() === before });
      } catch {
        // The page's own request will fail alike, and tell.
      }
    },
    take(text) {
      const message = decode(text);
      if (!Array.isArray(message)) return;
      const [channel, value]: unknown[] = message;
      if (typeof channel !== 'string') return;
      // A page that closes sends its last requests this way: their answers would not arrive any more.
      if (handlers.has(channel) && typeof value === 'string') void answer(channel, value);
      else receivers.get(channel)?.(value);
    },
    pageLoads: parts.clear,
  };
}
