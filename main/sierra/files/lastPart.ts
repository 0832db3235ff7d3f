/** The last part of a path. They are Windows paths wherever this runs, so both separators count. */
export function lastPart(path: string): string {
  return path.split(/[\\/]/).at(-1) ?? path;
}
