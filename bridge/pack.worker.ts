/*
 * Encodes one message's arguments, gzips them and posts the bytes back, moved instead of copied.
 */
import { encodeArguments } from './codec';

globalThis.onmessage = async ({ data }: MessageEvent<unknown[]>) => {
  const text = new Blob([encodeArguments(data)]).stream();
  const bytes = await new Response(text.pipeThrough(new CompressionStream('gzip'))).arrayBuffer();
  postMessage(bytes, { transfer: [bytes] });
};
