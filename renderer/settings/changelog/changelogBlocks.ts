type ChangelogBlock =
  { kind: 'heading'; text: string } | { kind: 'text'; text: string } | { kind: 'list'; items: string[] };

/** The changelog from its first version on; the title and the introduction are for readers of the file. */
export function changelogBlocks(text: string): ChangelogBlock[] {
  const lines = text.split('\n').map((line) => line.trim());
  const first = lines.findIndex((line) => line.startsWith('## '));
  const blocks: ChangelogBlock[] = [];
  for (const line of first < 0 ? [] : lines.slice(first)) {
    if (line === '' || line.startsWith('# ')) continue;
    if (line.startsWith('## ')) {
      blocks.push({ kind: 'heading', text: line.slice(3) });
    } else if (line.startsWith('- ')) {
      const last = blocks.at(-1);
      if (last?.kind === 'list') last.items.push(line.slice(2));
      else blocks.push({ kind: 'list', items: [line.slice(2)] });
    } else {
      blocks.push({ kind: 'text', text: line });
    }
  }
  return blocks;
}

type InlineRun = { kind: 'plain' | 'bold' | 'code'; text: string };

/** Cuts a text at its bold and code spans; unmatched marks stay as they are. */
export function inline(text: string): InlineRun[] {
  return text
    .split(/(\*\*[^*]+\*\*|`[^`]+`)/)
    .filter((part) => part !== '')
    .map((part) => {
      if (/^\*\*[^*]+\*\*$/.test(part)) return { kind: 'bold', text: part.slice(2, -2) };
      if (/^`[^`]+`$/.test(part)) return { kind: 'code', text: part.slice(1, -1) };
      return { kind: 'plain', text: part };
    });
}
