import { decode, decodeArguments, encode } from '../../bridge/codec';
import type { ChannelOf, MessageName, RequestName } from '../../bridge/operations';
import { AHEAD_REQUEST, HOLDS_REQUEST, PART_REQUEST, PARTS_MARK } from '../../bridge/wire';
import type { BridgeAnswer } from '../platform/host';
import type { Handle } from './handle';
import { createListParts, isLongList } from './listParts';
import { createListsAhead, type PartReaders } from './listsAhead';

/** Registers the listener of a one-way message; its value comes unchecked from the page. */
export type Receive = <Name extends MessageName>(channel: ChannelOf<Name>, listener: (value: unknown) => void) => void;

export type BridgeServer = {
  handle: Handle;
  receive: Receive;
  answer(channel: string, text: string): Promise<BridgeAnswer>;
  /**
   * Makes the list ready that a request without arguments answers, so that the page can fetch it in its first moment.
   * It serves the page's first request of that kind, if `state` still is what it was before the parts were read.
   */
  workAhead(channel: ChannelOf<RequestName>, parts: () => PartReaders, state: () => string): void;
  dropAhead(): void;
  take(text: string): void;
  /** Called when the page begins to load: what an earlier one has not fetched is dropped. */
  pageLoads(): void;
};

/** The back end's end of the bridge. */
export function createBridgeServer(): BridgeServer {
  const parts = createListParts();
  const ahead = createListsAhead();
  const handlers = new Map<string, (...args: never[]) => unknown>([
    [PART_REQUEST, parts.take],
    [
      AHEAD_REQUEST,
      (channel: string) => {
        const ready = ahead.partsFor(channel);
        return ready && parts.keepParts(ready);
      },
    ],
    [HOLDS_REQUEST, ahead.takeUp],
  ]);
  const receivers = new Map<string, (value: unknown) => void>();

  async function answer(channel: string, text: string): Promise<BridgeAnswer> {
    try {
      const value = await call(channel, decodeArguments(text));
      if (value instanceof Uint8Array) return { ok: true, text: '', packed: value };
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
    workAhead: ahead.prepare,
    dropAhead: ahead.clear,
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
