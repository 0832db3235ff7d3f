/** A list cut into parts of a length; the last one may be shorter. */
export function partsOf<Entry>(list: readonly Entry[], length: number): Entry[][] {
  return Array.from({ length: Math.ceil(list.length / length) }, (_, part) =>
    list.slice(part * length, (part + 1) * length),
  );
}
