/*
 * Takes the network out of the way between page and bridge: the stubbed global fetch hands each
 * request straight to the given answer function and turns the result into a Response.
 */
import { onTestFinished, vi } from 'vitest';
import { PACKED_HEADER, REQUEST_HEADER, requestedChannel } from '../../bridge/wire';
import type { BridgeServer } from './bridgeServer';

/** Has the page's end of the bridge ask this one until the test is over. */
export function connectPage({ answer }: Pick<BridgeServer, 'answer'>): void {
  type Sent = { body: string; headers: Record<string, string> };
  vi.stubGlobal('fetch', async (path: string, { body, headers }: Sent) => {
    // A path that names no channel is asked as the empty one.
    const { ok, text, packed } = await answer(requestedChannel(path) ?? '', body, headers[REQUEST_HEADER]);
    const status = ok ? 200 : 500;
    if (packed === undefined) return new Response(text, { status });
    return new Response(new Uint8Array(packed), { status, headers: { [PACKED_HEADER]: 'gzip' } });
  });
  onTestFinished(() => void vi.unstubAllGlobals());
}
