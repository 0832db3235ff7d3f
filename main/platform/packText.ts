import { promisify } from 'node:util';
import { gzip } from 'node:zlib';

const zip = promisify(gzip);

/**
 * A long text passes the pipe to the page faster when it is packed, even with the time for packing it. Every chunk
 * waits for a turn of the event loop, so they are large.
 */
export function packText(text: string): Promise<Uint8Array> {
  return zip(text, { level: 1, chunkSize: 256 * 1024 });
}
