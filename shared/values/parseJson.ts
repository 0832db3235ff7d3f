/** What the JSON text holds; undefined, which JSON has no text for, when it can't be read. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
