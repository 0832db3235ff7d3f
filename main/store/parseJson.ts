/** Reads stored JSON text; undefined when it can't be read, which no stored value is. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
