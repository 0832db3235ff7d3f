/** A field of a document, as JSON writes it with two blanks a level. */
export function jsonField(name: string, value: unknown): string {
  return `\n  ${JSON.stringify(name)}: ${nested(value, 1)}`;
}

/** The same for a long list, whose entries come in parts. */
export function* jsonList(name: string, parts: Iterable<readonly unknown[]>): Generator<string> {
  yield `\n  ${JSON.stringify(name)}: [`;
  let isEmpty = true;
  for (const entries of parts) {
    const text = entries.map((entry) => `\n    ${nested(entry, 2)}`).join(',');
    yield isEmpty || text === '' ? text : `,${text}`;
    isEmpty &&= text === '';
  }
  yield isEmpty ? ']' : '\n  ]';
}

/** Within a text no line ends: each that does belongs to the document. */
function nested(value: unknown, depth: number): string {
  return JSON.stringify(value, null, 2).replaceAll('\n', `\n${'  '.repeat(depth)}`);
}
