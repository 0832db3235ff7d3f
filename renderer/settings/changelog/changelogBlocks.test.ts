/*
 * Checks how changelog text is cut into blocks, and a line into styled runs.
 */
import { expect, it } from 'vitest';
import { changelogBlocks, inline } from './changelogBlocks';

/**
 * The introduction holds a list line to prove that nothing before the first version is kept. The
 * blank line between First and Second must not split their list, while the remark must.
 */
const TEXT = `# Changelog

For readers of the file.
- not shown

## 1.1.0
- First

- Second
A remark.
- Third
## 1.0.0
`;

it.each([
  { name: 'line feeds', text: TEXT },
  { name: 'Windows line ends', text: TEXT.replaceAll('\n', '\r\n') },
])('reads versions, lists and remarks with $name', ({ text }) => {
  expect(changelogBlocks(text)).toEqual([
    { kind: 'heading', text: '1.1.0' },
    { kind: 'list', items: ['First', 'Second'] },
    { kind: 'text', text: 'A remark.' },
    { kind: 'list', items: ['Third'] },
    { kind: 'heading', text: '1.0.0' },
  ]);
});

it('marks bold and code, and leaves everything else as typed', () => {
  expect(inline('**Data → Import**: reads `.txt`, *not* **this and `that')).toEqual([
    { kind: 'bold', text: 'Data → Import' },
    { kind: 'plain', text: ': reads ' },
    { kind: 'code', text: '.txt' },
    { kind: 'plain', text: ', *not* **this and `that' },
  ]);
});
