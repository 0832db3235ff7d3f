/**
 * 1 when the boxes of a page are to be lined up because no layout of today's version is stored, else 0. Storage that
 * can't be read asks for nothing.
 */
export function firstLaunchRequest(key: string, isCurrent: (stored: unknown) => boolean): number {
  try {
    const json = window.localStorage.getItem(key);
    return json === null || !isCurrent(JSON.parse(json)) ? 1 : 0;
  } catch {
    return 0;
  }
}
