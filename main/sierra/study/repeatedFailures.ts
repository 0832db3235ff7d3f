const logged = new Map<string, string>();

/**
 * Logs a failure of a poll once while it repeats: written every second it would push everything else out of the log.
 * `about` names the file or folder that it concerns.
 */
export function logFailure(message: string, about: string, error: unknown): void {
  const key = `${message}|${about}`;
  const kind = kindOf(error);
  if (logged.get(key) === kind) return;
  logged.set(key, kind);
  console.error(message, about, error);
}

/** The next failure is news again. */
export function forgetFailure(message: string, about: string): void {
  logged.delete(`${message}|${about}`);
}

/** The file system's messages name paths, which may differ from one try to the next. */
function kindOf(error: unknown): string {
  return error instanceof Error && 'code' in error ? String(error.code) : String(error);
}
