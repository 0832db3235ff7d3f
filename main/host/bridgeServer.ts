import { decode, decodeArguments, encode } from '../../bridge/codec';
import type { ChannelOf, MessageName } from '../../bridge/operations';
import type { BridgeAnswer } from '../platform/host';
import type { Handle } from './handle';

/** Registers the listener of a one-way message; its value comes unchecked from the page. */
export type Receive = <Name extends MessageName>(channel: ChannelOf<Name>, listener: (value: unknown) => void) => void;

export type BridgeServer = {
  handle: Handle;
  receive: Receive;
  answer(channel: string, text: string): Promise<BridgeAnswer>;
  take(text: string): void;
};

/** The back end's end of the bridge. */
export function createBridgeServer(): BridgeServer {
  const handlers = new Map<string, (...args: never[]) => unknown>();
  const receivers = new Map<string, (value: unknown) => void>();

  async function answer(channel: string, text: string): Promise<BridgeAnswer> {
    try {
      const handler = handlers.get(channel);
      if (handler === undefined) throw new Error(`Unknown request ${channel}`);
      return { ok: true, text: encode(await Reflect.apply(handler, undefined, decodeArguments(text))) };
    } catch (error) {
      return { ok: false, text: encode(error instanceof Error ? error.message : String(error)) };
    }
  }

  return {
    handle: (channel, listener) => void handlers.set(channel, listener),
    receive: (channel, listener) => void receivers.set(channel, listener),
    answer,
    take(text) {
      const message = decode(text);
      if (!Array.isArray(message)) return;
      const [channel, value]: unknown[] = message;
      if (typeof channel !== 'string') return;
      // A page that closes sends its last requests this way: their answers would not arrive any more.
      if (handlers.has(channel) && typeof value === 'string') void answer(channel, value);
      else receivers.get(channel)?.(value);
    },
  };
}
