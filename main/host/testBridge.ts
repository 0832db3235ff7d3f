import { onTestFinished, vi } from 'vitest';
import { PACKED_HEADER, REQUEST_HEADER, requestedChannel } from '../../bridge/wire';
import type { BridgeServer } from './bridgeServer';

/** Has the page's end of the bridge ask this one until the test is over. */
export function connectPage({ answer }: Pick<BridgeServer, 'answer'>): void {
  vi.stubGlobal('fetch', async (path: string, request: { body: string; headers: Record<string, string> }) => {
    const { ok, text, packed } = await answer(
      requestedChannel(path) ?? '',
      request.body,
      request.headers[REQUEST_HEADER],
    );
    const headers: HeadersInit = packed ? { [PACKED_HEADER]: 'gzip' } : {};
    return new Response(packed ? new Uint8Array(packed) : text, { status: ok ? 200 : 500, headers });
  });
  onTestFinished(() => void vi.unstubAllGlobals());
}
