/*
 * Answers promise-style file calls with synchronous ones, so the work is done before the promise
 * is handed back, and an error still arrives as a rejection because the functions are async.
 */
import * as fs from 'node:fs';

/**
 * For tests on a made-up clock, which doesn't wait for real files: what the program asks of 'node:fs/promises',
 * answered at once.
 */
export const promptFiles = {
  readdir: async (path: string) => fs.readdirSync(path),
  stat: async (path: string) => fs.statSync(path),
  readFile: async (path: string, encoding?: BufferEncoding) =>
    encoding ? fs.readFileSync(path, encoding) : fs.readFileSync(path),
  writeFile: async (path: string, text: string) => fs.writeFileSync(path, text),
  rename: async (from: string, to: string) => fs.renameSync(from, to),
  mkdir: async (path: string, options: fs.MakeDirectoryOptions) => fs.mkdirSync(path, options),
  rm: async (path: string, options: fs.RmOptions) => fs.rmSync(path, options),
  // The descriptor lives in this closure and stays open until the caller calls close.
  open: async (path: string, flags: string) => {
    const file = fs.openSync(path, flags);
    return {
      // The data lands in the caller's buffer; only the count is answered.
      read: async (bytes: Buffer, offset: number, length: number, position: number) => ({
        bytesRead: fs.readSync(file, bytes, offset, length, position),
      }),
      stat: async () => fs.fstatSync(file),
      sync: async () => fs.fsyncSync(file),
      close: async () => fs.closeSync(file),
    };
  },
};
