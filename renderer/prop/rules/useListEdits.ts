import { useState } from 'react';

type Entry<Value> = { key: number; value: Value };

/**
 * The entries of a list of plain values, in order, with the edits that hand on a new list. An entry keeps its key, and
 * so its line on the screen, when an edit moves it: a press meant for its line must not reach its neighbour.
 */
export function useListEdits<Value>(
  values: readonly Value[],
  onChange: (values: Value[]) => void,
  order: (a: Value, b: Value) => number = () => 0,
) {
  const [keys, setKeys] = useState<readonly number[]>([]);
  const known = keys.length === values.length ? keys : [];
  const entries = values.toSorted(order).map((value, place): Entry<Value> => ({ key: known[place] ?? place, value }));

  const handOn = (edited: readonly Entry<Value>[]) => {
    const next = edited.toSorted((a, b) => order(a.value, b.value));
    setKeys(next.map(({ key }) => key));
    onChange(next.map(({ value }) => value));
  };
  return {
    entries,
    replace: (key: number, value: Value) =>
      handOn(entries.map((entry) => (entry.key === key ? { key, value } : entry))),
    remove: (key: number) => handOn(entries.filter((entry) => entry.key !== key)),
    add: (value: Value) => handOn([...entries, { key: Math.max(-1, ...entries.map(({ key }) => key)) + 1, value }]),
  };
}
