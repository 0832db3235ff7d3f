import { isRecord } from '../shared/values/checks';

const LONG_TEXT = 500_000;

/** Whether the arguments hold a text, such as that of a report, which the window would stand still over. */
export function holdLongText(args: readonly unknown[]): boolean {
  return args.some(
    (arg) => isRecord(arg) && Object.values(arg).some((text) => typeof text === 'string' && text.length > LONG_TEXT),
  );
}

/** Encodes and gzips arguments beside the page. */
export function packedArguments(args: readonly unknown[]): Promise<ArrayBuffer> {
  const worker = new Worker(new URL('./pack.worker.ts', import.meta.url), { type: 'module' });
  const packed = new Promise<ArrayBuffer>((resolve, reject) => {
    worker.onmessage = ({ data }: MessageEvent<ArrayBuffer>) => resolve(data);
    worker.onerror = () => reject(new Error('The request could not be packed'));
  });
  worker.postMessage(args);
  return packed.finally(() => worker.terminate());
}
