import { promisify } from 'node:util';
import { gunzip } from 'node:zlib';
import type { CDPSession, Protocol } from 'puppeteer-core';
import { inOrder } from '../../../bridge/inOrder';
import { PACKED_HEADER, PAGE_ORIGIN, REQUEST_HEADER, requestedChannel } from '../../../bridge/wire';
import type { BridgeAnswer, ServedFile } from '../host';
import { packText } from '../packText';
import { notePageRequest } from '../quietPage';
import type { PageFiles } from './pageFiles';

export type SchemeReader = (address: URL) => Promise<ServedFile | null>;

export type PageTraffic = {
  pageFiles: PageFiles;
  schemes: ReadonlyMap<string, SchemeReader>;
  request(channel: string, text: string, id?: string): Promise<BridgeAnswer>;
  /** Told where a page wanted to go that was refused. */
  leave(url: string): void;
  /** Told when a page of the program begins to load, before any of its requests. */
  pageLoads?(): void;
};

/**
 * Answers every request of the page from the program itself. Whatever points elsewhere is refused, which also keeps
 * the window on its own page.
 */
export async function answerPage(session: CDPSession, traffic: PageTraffic): Promise<void> {
  const inTurn = oneByOne();
  session.on('Fetch.requestPaused', (event) => {
    notePageRequest();
    answer(session, traffic, event, inTurn).catch((error) => {
      // The request is gone when its page was closed or loaded anew meanwhile.
      if (!session.detached && !/Invalid InterceptionId|Session closed|Target closed/.test(String(error))) {
        console.error('Answering the page failed', event.request.url.slice(0, 200), error);
      }
    });
  });
  await session.send('Fetch.enable', { patterns: [{ urlPattern: '*' }] });
}

type InTurn = (send: () => Promise<void>) => Promise<void>;

function oneByOne(): InTurn {
  let last = Promise.resolve();
  return (send) => {
    last = last.then(send, send);
    return last;
  };
}

async function answer(
  session: CDPSession,
  traffic: PageTraffic,
  { requestId, request, resourceType }: Protocol.Fetch.RequestPausedEvent,
  inTurn: InTurn,
): Promise<void> {
  const address = new URL(request.url);
  const reader = traffic.schemes.get(address.protocol.slice(0, -1));
  if (address.origin !== PAGE_ORIGIN && reader === undefined) {
    // Any other reason would put an error page in the window.
    await session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
    if (resourceType === 'Document') traffic.leave(request.url);
    return;
  }
  if (resourceType === 'Document') traffic.pageLoads?.();
  const response = await respond(traffic, address, request, reader);
  const send = () =>
    session.send('Fetch.fulfillRequest', {
      requestId,
      responseCode: response.status,
      responseHeaders: Object.entries(response.headers).map(([name, value]) => ({ name, value })),
      body: Buffer.from(response.body).toString('base64'),
    });
  // The pipe breaks when half a gigabyte waits in it, as the pictures of a long report would.
  await (reader === undefined ? send() : inTurn(send));
}

type Response = { status: number; headers: Record<string, string>; body: Uint8Array | string };

async function respond(
  traffic: PageTraffic,
  address: URL,
  request: Protocol.Network.Request,
  reader: SchemeReader | undefined,
): Promise<Response> {
  if (reader !== undefined) return fileResponse(await reader(address));
  const channel = requestedChannel(address.pathname);
  if (channel === null) return fileResponse(await traffic.pageFiles(`${address.pathname}${address.search}`));
  if (request.method !== 'POST') return NOT_FOUND;
  const answer = await traffic.request(channel, await postedText(request), request.headers[REQUEST_HEADER]);
  return sendInOrder(answerResponse(answer));
}

const NOT_FOUND: Response = { status: 404, headers: { 'content-type': 'text/plain' }, body: 'Not found' };

function fileResponse(file: (ServedFile & { policy?: string }) | null): Response {
  if (file === null) return NOT_FOUND;
  const headers: Record<string, string> = { 'content-type': file.type, 'x-content-type-options': 'nosniff' };
  if (file.policy !== undefined) headers['content-security-policy'] = file.policy;
  return { status: 200, headers, body: file.bytes };
}

async function postedText(request: Protocol.Network.Request): Promise<string> {
  const parts = (request.postDataEntries ?? []).map(({ bytes }) => Buffer.from(bytes ?? '', 'base64'));
  const body = Buffer.concat(parts);
  return (PACKED_HEADER in request.headers ? await unzip(body) : body).toString('utf8');
}

// The page takes a record that comes later for a newer one.
const sendInOrder = inOrder();
const PACK_ABOVE = 64 * 1024;
const unzip = promisify(gunzip);

async function answerResponse({ ok, text, packed }: BridgeAnswer): Promise<Response> {
  const status = ok ? 200 : 500;
  const headers = { 'content-type': 'application/json; charset=utf-8' };
  if (packed === undefined && text.length < PACK_ABOVE) return { status, headers, body: text };
  return { status, headers: { ...headers, [PACKED_HEADER]: 'gzip' }, body: packed ?? (await packText(text)) };
}
