import type { Host } from '../../platform/host';
import type { Handle } from '../handle';

export type Call = (channel: string, ...args: unknown[]) => Promise<unknown>;

/** Registers a family of handlers and answers a function that calls them as the page would. */
export function collectHandlers(register: (handle: Handle) => void): Call {
  const listeners = new Map<string, (...args: unknown[]) => unknown>();
  register((channel, listener) => {
    listeners.set(channel, listener as (...args: unknown[]) => unknown);
  });
  return async (channel, ...args) => {
    const listener = listeners.get(channel);
    if (!listener) throw new Error(`No handler for ${channel}`);
    return listener(...args);
  };
}

/** A host with nothing but dialogs, which answer the given path or null for a closed one, and folders to open. */
export function answeringHost(): { host: Host; answer: (path: string | null) => void; opened: string[] } {
  let chosen: string | null = null;
  const opened: string[] = [];
  const host: Pick<Host, 'dialogs' | 'shell'> = {
    dialogs: {
      openFiles: async () => (chosen === null ? [] : [chosen]),
      openFolder: async () => chosen,
      savePath: async () => chosen,
    },
    shell: {
      openFolder: async (path) => void opened.push(path),
      openFile: notHere,
      openLink: notHere,
      showInFolder: notHere,
    },
  };
  return {
    host: host as Host,
    opened,
    answer: (path) => {
      chosen = path;
    },
  };
}

async function notHere(): Promise<never> {
  throw new Error('This host has dialogs and folders only');
}
