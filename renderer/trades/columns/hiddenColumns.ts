import { toggled } from '../../../shared/values/toggled';

/** Columns that stay hidden until the trader asks for them. */
export const OPTIONAL_COLUMNS: readonly string[] = ['postExit'];

/** A hidden list names the columns to hide and, after a "+", the optional columns to show. */
export function isColumnHidden(
  hidden: readonly string[],
  id: string,
  optional: readonly string[] = OPTIONAL_COLUMNS,
): boolean {
  return optional.includes(id) ? !hidden.includes(`+${id}`) : hidden.includes(id);
}

export function showAllColumns(optional: readonly string[] = OPTIONAL_COLUMNS): string[] {
  return optional.map((id) => `+${id}`);
}

/** The last column in view stays in view. */
export function toggleHiddenColumn(
  hidden: readonly string[],
  id: string,
  allIds: readonly string[],
  optional: readonly string[] = OPTIONAL_COLUMNS,
): string[] {
  const shown = allIds.filter((other) => !isColumnHidden(hidden, other, optional));
  if (!allIds.includes(id) || (shown.length === 1 && shown[0] === id)) return [...hidden];
  const entry = optional.includes(id) ? `+${id}` : id;
  return toggled(hidden, entry);
}
