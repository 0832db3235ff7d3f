import { IPC_CHANNELS } from '../../bridge/channels';
import { decode, decodeArguments, encode, encodeArguments } from '../../bridge/codec';
import type { ChannelOf, MessageName, Operations, RequestName } from '../../bridge/operations';
import { PART_REQUEST, PARTS_MARK } from '../../bridge/wire';
import type { BridgeAnswer } from '../platform/host';
import { tellFullDrive } from '../store/fullDrive';
import type { Handle } from './handle';
import { keptParts, partsOfLongList } from './listParts';

/** Registers the listener of a one-way message; its value comes unchecked from the page. */
export type Receive = <Name extends MessageName>(channel: ChannelOf<Name>, listener: (value: unknown) => void) => void;

export type BridgeServer = {
  handle: Handle;
  receive: Receive;
  answer(channel: string, text: string, id?: string): Promise<BridgeAnswer>;
  /** Answers the page's first request with these arguments before it comes. */
  answerAhead<Name extends RequestName>(name: Name, ...args: Parameters<Operations[Name]>): void;
  take(text: string): void;
  /** Called when the page begins to load: what an earlier one has not fetched is dropped. */
  pageLoads(): void;
};

/** The back end's end of the bridge. */
export function createBridgeServer(): BridgeServer {
  const parts = keptParts<unknown[]>();
  const ahead = new Map<string, Promise<BridgeAnswer>>();
  const heard = new Set<unknown>();
  const handlers = new Map<string, (...args: never[]) => unknown>([[PART_REQUEST, parts.take]]);
  const receivers = new Map<string, (value: unknown) => void>();

  function answer(channel: string, text: string, id?: string): Promise<BridgeAnswer> {
    // A page that ends says again what may not have been heard, and nobody waits for an answer.
    if (heard.has(id)) return new Promise(() => {});
    if (id !== undefined) heard.add(id);
    const request = `${channel} ${text}`;
    const ready = ahead.get(request);
    ahead.delete(request);
    return ready ?? answerNow(channel, text);
  }

  async function answerNow(channel: string, text: string): Promise<BridgeAnswer> {
    try {
      const value = await call(channel, decodeArguments(text));
      if (value instanceof Uint8Array) return { ok: true, text: '', packed: value };
      const long = partsOfLongList(value);
      return { ok: true, text: long ? PARTS_MARK + encode(parts.keep(long)) : encode(value) };
    } catch (error) {
      // Refusals that the trader is to read are answers: what comes here is a fault, or a journal that can't be used.
      console.error(`The request ${channel} failed`, error);
      tellFullDrive(error);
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
    answerAhead(name, ...args) {
      const channel = IPC_CHANNELS[name];
      const text = encodeArguments(args);
      ahead.set(`${channel} ${text}`, answerNow(channel, text));
    },
    take(text) {
      const messages = decode(text);
      if (!Array.isArray(messages)) return;
      for (const [channel, value, id] of messages) {
        // A page that closes sends its last requests this way: their answers would not arrive any more.
        if (handlers.has(channel)) void answer(channel, value, id);
        else receivers.get(channel)?.(value);
      }
    },
    pageLoads: parts.clear,
  };
}
