import { IPC_CHANNELS } from './channels';
import { decode, encode, encodeArguments } from './codec';
import { inOrder } from './inOrder';
import type { EventName, MessageName, OneWayMessages, Operations, PushedEvents, RequestName } from './operations';
import { holdLongText, packedArguments } from './packedArguments';
import { RequestError } from './requestError';
import {
  FILE_GIVER,
  HOST_REQUESTS,
  MESSAGE_BINDING,
  PACKED_HEADER,
  PART_REQUEST,
  PARTS_MARK,
  PUSH_RECEIVER,
  REQUEST_HEADER,
  requestPath,
} from './wire';

type Requests = {
  [Name in RequestName]: (...args: Parameters<Operations[Name]>) => Promise<ReturnType<Operations[Name]>>;
};
type Messages = {
  [Name in MessageName]: OneWayMessages[Name] extends undefined ? () => void : (value: OneWayMessages[Name]) => void;
};
type Subscriptions = {
  [Name in EventName as (typeof SUBSCRIPTIONS)[Name]]: (listener: (value: PushedEvents[Name]) => void) => () => void;
};

type KestruneBridge = Requests &
  Messages &
  Subscriptions & {
    /** The path of a file dropped onto the page; empty when it has none. */
    pathForFile(file: File): Promise<string>;
    /** Ignores a factor outside 0.5 to 2. */
    setZoom(factor: number): void;
  };

const MESSAGES: Readonly<Record<MessageName, true>> = { logError: true, installUpdate: true };

/** The members by which the page listens to events. */
const SUBSCRIPTIONS = {
  autoImported: 'onAutoImport',
  autoImportWaiting: 'onPendingImports',
  tradesChanged: 'onTradesChanged',
  shotsAttached: 'onShotsAttached',
  excursionJob: 'onExcursionJob',
  updateStatus: 'onUpdateStatus',
  dialogMissing: 'onDialogMissing',
  driveFull: 'onDriveFull',
} as const satisfies Record<EventName, string>;

type Listener = (value: unknown) => void;
type Message = [channel: string, value: unknown, id?: string];
const listeners = new Map<string, Set<Listener>>();
const handedFiles = new Map<number, File>();
/** The requests that the back end may not have heard yet. */
const unanswered = new Set<Message>();
let fileNumber = 0;
let leaving = false;
// A long answer takes a moment to unpack, and its records are older than those of a short one given after it.
const readInOrder = inOrder();

/** The page's only road to the back end. */
export const kestrune: KestruneBridge = createBridge();

function createBridge(): KestruneBridge {
  globalThis.addEventListener?.(
    'pagehide',
    () => {
      leaving = true;
      // What is on its way would arrive after the page's last words, and write older words over them.
      send(...unanswered);
    },
    true,
  );
  Object.assign(globalThis, {
    [PUSH_RECEIVER]: (channel: string, text: string) => {
      const value = decode(text);
      for (const listener of [...(listeners.get(channel) ?? [])]) listener(value);
    },
    [FILE_GIVER]: (number: number) => handedFiles.get(number),
  });
  const members: Record<string, unknown> = { pathForFile, setZoom };
  const subscriptions: Partial<Record<string, string>> = SUBSCRIPTIONS;
  for (const [name, channel] of Object.entries(IPC_CHANNELS)) {
    const subscription = subscriptions[name];
    if (subscription !== undefined) members[subscription] = (listener: Listener) => listen(channel, listener);
    else if (name in MESSAGES) members[name] = (value: unknown) => send([channel, value]);
    else members[name] = (...args: unknown[]) => asked(name, request(channel, args));
  }
  // The members are made from the same table that the types are checked against.
  return members as KestruneBridge;
}

async function asked(operation: string, answer: Promise<unknown>): Promise<unknown> {
  try {
    return await answer;
  } catch (error) {
    throw new RequestError(operation, error);
  }
}

async function request(channel: string, args: readonly unknown[]): Promise<unknown> {
  // Nothing fetched from a closing page arrives, but a note typed in the last moment must.
  if (leaving) {
    send([channel, encodeArguments(args)]);
    return new Promise(() => {});
  }
  const answer = await (holdLongText(args) ? postPacked(channel, args) : post(channel, encodeArguments(args)));
  const text = await readInOrder(bodyText(answer));
  if (text.startsWith(PARTS_MARK)) return joinParts(decode(text.slice(PARTS_MARK.length)));
  const value = decode(text);
  if (!answer.ok) throw new Error(typeof value === 'string' ? value : 'The request failed');
  return value;
}

async function post(channel: string, body: string): Promise<Response> {
  const id = crypto.randomUUID();
  const message: Message = [channel, body, id];
  unanswered.add(message);
  const headers = { [REQUEST_HEADER]: id };
  return fetch(requestPath(channel), { method: 'POST', body, headers }).finally(() => unanswered.delete(message));
}

async function postPacked(channel: string, args: readonly unknown[]): Promise<Response> {
  const headers = { [PACKED_HEADER]: 'gzip' };
  return fetch(requestPath(channel), { method: 'POST', body: await packedArguments(args), headers });
}

async function joinParts(numbers: unknown): Promise<unknown[]> {
  if (!Array.isArray(numbers)) throw new Error('Invalid answer');
  return (await Promise.all(numbers.map((number) => request(PART_REQUEST, [number])))).flat();
}

function bodyText(answer: Response): Promise<string> {
  if (!answer.headers.has(PACKED_HEADER) || answer.body === null) return answer.text();
  return new Response(answer.body.pipeThrough(new DecompressionStream('gzip'))).text();
}

function send(...messages: readonly Message[]): void {
  const binding: unknown = Reflect.get(globalThis, MESSAGE_BINDING);
  if (typeof binding === 'function') binding(encode(messages));
}

function listen(channel: string, listener: Listener): () => void {
  const own = listeners.get(channel) ?? new Set();
  listeners.set(channel, own.add(listener));
  return () => own.delete(listener);
}

async function pathForFile(file: File): Promise<string> {
  fileNumber += 1;
  const number = fileNumber;
  handedFiles.set(number, file);
  try {
    const path = await request(HOST_REQUESTS.pathForFile, [number]);
    return typeof path === 'string' ? path : '';
  } finally {
    handedFiles.delete(number);
  }
}

function setZoom(factor: number): void {
  if (Number.isFinite(factor) && factor >= 0.5 && factor <= 2) void request(HOST_REQUESTS.setZoom, [factor]);
}
