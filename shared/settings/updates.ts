export type UpdateStatus =
  /** A development run: the status never changes. */
  | { state: 'unsupported' }
  | { state: 'idle' }
  | { state: 'checking' }
  | { state: 'available'; version: string }
  /** `checkedAt`: the UTC instant at which the feed had nothing newer. */
  | { state: 'none'; checkedAt: string }
  | { state: 'downloading'; version: string; percent: number }
  | { state: 'ready'; version: string }
  /** The version is there when its download failed, so that it can be tried again. */
  | { state: 'error'; message: string; version?: string };
