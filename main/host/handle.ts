import type { IPC_CHANNELS } from '../../bridge/channels';
import type { EventName, Operations, PushedEvents, RequestName } from '../../bridge/operations';

type Channels = typeof IPC_CHANNELS;
type NameOf<Channel> = { [Name in RequestName]: Channels[Name] extends Channel ? Name : never }[RequestName];

/** Arguments come from the page: a handler sees them as unknown until it has checked them. */
type Unchecked<Arguments extends readonly unknown[]> = { [Index in keyof Arguments]: unknown };

/** An answer that takes long to write may be packed already. */
type Answer<Name extends RequestName> = ReturnType<Operations[Name]> | Uint8Array;

type Listener<Name extends RequestName> = (
  ...args: Unchecked<Required<Parameters<Operations[Name]>>>
) => Answer<Name> | Promise<Answer<Name>>;

/**
 * Registers the one handler of a request channel. What it returns is the answer; what it throws makes the page's call
 * fail with that message.
 */
export type Handle = <Channel extends Channels[RequestName]>(
  channel: Channel,
  listener: Listener<NameOf<Channel>>,
) => void;

/** Pushes an event to the page of every open window. */
export type Send = <Name extends EventName>(channel: Channels[Name], value: PushedEvents[Name]) => void;
