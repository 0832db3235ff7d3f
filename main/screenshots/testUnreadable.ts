import { statSync } from 'node:fs';
import { sep } from 'node:path';
import { onTestFinished } from 'vitest';

const unreadable: { refused: string; file: number }[] = [];

/**
 * Lets a picture or a whole folder be there that can't be read, as on a bad sector: root could read all others. The test
 * hands the functions that read to `refusing` as it mocks their modules. What takes its place can be read.
 */
export function makeUnreadable(path: string): void {
  unreadable.push({ refused: path, file: statSync(path).ino });
  onTestFinished(() => {
    unreadable.length = 0;
  });
}

export function refusing<Read extends (...args: never[]) => unknown>(read: Read): Read {
  return new Proxy(read, {
    apply(_, self, args) {
      const [path] = args;
      const isRefused = unreadable.some(
        ({ refused, file }) =>
          `${path}${sep}`.startsWith(refused + sep) && statSync(refused, { throwIfNoEntry: false })?.ino === file,
      );
      if (!isRefused) return Reflect.apply(read, self, args);
      const error = Object.assign(new Error(`${path} can't be read`), { code: 'EIO' });
      if (read.name.endsWith('Sync')) throw error;
      return Promise.reject(error);
    },
  });
}
