type Ids = ReadonlySet<number>;

/** Turns the clicked row; with shift held, every row from the anchor to it takes the clicked row's new state. */
export function toggleRow(
  ticked: Ids,
  id: number,
  rowIds: readonly number[],
  anchor: number | null,
  shift: boolean,
): Set<number> {
  const from = shift && anchor !== null ? rowIds.indexOf(anchor) : -1;
  const to = from < 0 ? -1 : rowIds.indexOf(id);
  const range = to < 0 ? [id] : rowIds.slice(Math.min(from, to), Math.max(from, to) + 1);
  return withTicks(ticked, range, !ticked.has(id));
}

export function toggleAll(ticked: Ids, rowIds: readonly number[]): Set<number> {
  return withTicks(ticked, rowIds, !rowIds.every((id) => ticked.has(id)));
}

/** The ticked rows in view, in row order. */
export function visibleChecked(ticked: Ids, rowIds: readonly number[]): Set<number> {
  return new Set(ticked.size === 0 ? [] : rowIds.filter((id) => ticked.has(id)));
}

function withTicks(ticked: Ids, ids: readonly number[], on: boolean): Set<number> {
  const next = new Set(ticked);
  for (const id of ids) {
    if (on) next.add(id);
    else next.delete(id);
  }
  return next;
}
