import type { Host } from '../../platform/host';

/** Shows one of the known folders: the one that the page names, or the first. It can't open any other. */
export async function openKnownFolder(host: Host, folders: readonly string[], named: unknown): Promise<void> {
  const folder = typeof named === 'string' ? folders.find((known) => known === named) : folders[0];
  if (folder !== undefined) await host.shell.openFolder(folder);
}
