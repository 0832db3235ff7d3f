/*
 * Renders the bundled changelog as headings, paragraphs and lists. The Markdown is cut into blocks
 * once, when the module loads; paragraphs and list items are cut further into bold, code and plain
 * runs on each render.
 */
import { Fragment } from 'react';
import styles from './Changelog.module.css';
import changelog from './changelog.md?raw';
import { changelogBlocks, inline } from './changelogBlocks';

const BLOCKS = changelogBlocks(changelog);

/** What changed in each version, newest first. */
export function Changelog() {
  return (
    <div className={styles.changelog}>
      {BLOCKS.map((block, place) => {
        // A place can serve as the key because BLOCKS is not changed after loading.
        const key = `${place}`;
        if (block.kind === 'heading') return <h3 key={key}>{block.text}</h3>;
        if (block.kind === 'text') return <p key={key}>{runs(block.text)}</p>;
        return (
          <ul key={key}>
            {block.items.map((item) => (
              <li key={item}>{runs(item)}</li>
            ))}
          </ul>
        );
      })}
    </div>
  );
}

function runs(text: string) {
  return inline(text).map((run, place) => {
    const key = `${place}`;
    if (run.kind === 'bold') return <b key={key}>{run.text}</b>;
    if (run.kind === 'code') return <code key={key}>{run.text}</code>;
    return <Fragment key={key}>{run.text}</Fragment>;
  });
}
