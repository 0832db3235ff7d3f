import { readFile } from 'node:fs/promises';
import { extname, join, sep } from 'node:path';
import type { ServedFile } from '../host';

/** Reads a file of the page by its path and query; the document comes with its content policy. */
export type PageFiles = (path: string) => Promise<(ServedFile & { policy?: string }) | null>;

/** The built pages. */
export function builtPages(folder: string): PageFiles {
  return async (path) => {
    try {
      const name = decodeURIComponent(path.replace(/\?.*$/, ''));
      const file = join(folder, name === '/' ? 'index.html' : name);
      const type = TYPES[extname(file)];
      if (type === undefined || !file.startsWith(folder + sep)) return null;
      const bytes = await readFile(file);
      return extname(file) === '.html' ? { type, bytes, policy: CONTENT_POLICY } : { type, bytes };
    } catch {
      // No such file, or an address that can't be read.
      return null;
    }
  };
}

/**
 * The pages as a development server makes them. Such a document holds scripts of the server's own, which the content
 * policy would refuse.
 */
export function servedPages(server: string): PageFiles {
  return async (path) => {
    const answer = await fetch(new URL(path, server));
    if (!answer.ok) return null;
    const type = answer.headers.get('content-type') ?? 'application/octet-stream';
    return { type, bytes: new Uint8Array(await answer.arrayBuffer()) };
  };
}

const CONTENT_POLICY = [
  "default-src 'none'",
  "script-src 'self'",
  "style-src 'self'",
  "style-src-attr 'unsafe-inline'",
  "img-src 'self' data: kestrune-shot:",
  "font-src 'self'",
  "worker-src 'self'",
  "connect-src 'self'",
  "base-uri 'none'",
  "form-action 'none'",
].join('; ');

const TYPES: Readonly<Record<string, string>> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
};
