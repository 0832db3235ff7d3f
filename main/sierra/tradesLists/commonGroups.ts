/**
 * Divides what several lists hold into groups whose members stand in the same lists; answers the groups of each list
 * with their sizes. That tells what any choice of the lists holds together, however long they are.
 */
export function commonGroups(lists: readonly (readonly number[])[]): [group: number, size: number][][] {
  const groupOf: number[] = [];
  let groups = 0;
  for (const list of lists) {
    // Whatever this list takes out of a group becomes one of its own.
    const parts = new Map<number | undefined, number>();
    for (const member of list) {
      const group = groupOf[member];
      let part = parts.get(group);
      if (part === undefined) {
        part = groups;
        groups += 1;
        parts.set(group, part);
      }
      groupOf[member] = part;
    }
  }
  return lists.map((list) => {
    const sizes = new Map<number, number>();
    for (const member of list) {
      const group = groupOf[member] ?? 0;
      sizes.set(group, (sizes.get(group) ?? 0) + 1);
    }
    return [...sizes];
  });
}
