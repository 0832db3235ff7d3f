/** SQL that answers a value, whose type only the compiler sees. */
type Column<Value> = { sql: string; value?: Value };

/** What a SELECT of such columns answers, one value for each name. */
export type RowOf<Columns> = {
  [Name in keyof Columns]: Columns[Name] extends Column<infer Value> ? Value : never;
};

export function column<Value>(sql: string): Column<Value> {
  return { sql };
}

/** The columns as a SELECT names them. */
export function selectList(columns: Readonly<Record<string, Column<unknown>>>): string {
  return Object.entries(columns)
    .map(([name, { sql }]) => `${sql} AS ${name}`)
    .join(', ');
}
