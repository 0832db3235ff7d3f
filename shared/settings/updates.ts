export type UpdateStatus =
  /** No feed to ask: the status never changes. An installed program says why; a development run needn't. */
  | { state: 'unsupported'; message?: string }
  | { state: 'idle' }
  | { state: 'checking' }
  | { state: 'available'; version: string }
  /** `checkedAt`: the UTC instant at which the feed had nothing newer. */
  | { state: 'none'; checkedAt: string }
  | { state: 'downloading'; version: string; percent: number }
  /** `installing`: the installer runs, and will close the program. */
  | { state: 'ready'; version: string; installing?: boolean }
  /** The version is there when its download failed, so that it can be tried again. */
  | { state: 'error'; message: string; version?: string };
