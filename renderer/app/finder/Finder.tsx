/*
 * Shows a search field over a list of places and hands the picked entry to `onPick`. The query and
 * the index give `results`, and `active` is the row number that the arrow keys, the pointer and
 * Enter share. Focus stays in the field: the rows are out of the tab order, and
 * `aria-activedescendant` tells screen readers which one is active.
 */
import { CornerDownLeft, Search } from 'lucide-react';
import { type KeyboardEvent, useEffect, useId, useMemo, useRef, useState } from 'react';
import { findPage } from '../../journal/pages';
import { Dialog } from '../../kit/dialogs/Dialog';
import styles from './Finder.module.css';
import { buildFindIndex, type FindEntry } from './findIndex';
import { searchFindIndex } from './searchFindIndex';

type FinderProps = { onPick: (entry: FindEntry) => void; onClose: () => void };

/** Finds any place in the journal by a few letters of its name. */
export function Finder({ onPick, onClose }: FinderProps) {
  // Built once per opening, which also keeps `index` the same object, so that `results` is worked
  // out again only when the query changes.
  const index = useMemo(buildFindIndex, []);
  const [query, setQuery] = useState('');
  const [active, setActive] = useState(0);
  const results = useMemo(() => searchFindIndex(index, query), [index, query]);
  // Undefined when nothing matches; `pick` then does nothing and the finder stays open.
  const current = results[active];
  const listId = useId();
  const list = useRef<HTMLDivElement>(null);

  const field = useRef<HTMLInputElement>(null);
  useEffect(() => field.current?.focus(), []);

  // `results` is a dependency as well, because a new query puts `active` back to 0, which may be
  // no change at all, and the list would stay scrolled down. With `nearest`, a row already in view
  // doesn't move.
  useEffect(() => {
    const row = list.current?.children[active];
    if (results.length > 0) row?.scrollIntoView({ block: 'nearest' });
  }, [active, results]);

  const pick = (entry: FindEntry | undefined): void => {
    if (entry === undefined) return;
    // Closes before handing on the entry, so the dialog is on its way out when the page changes.
    onClose();
    onPick(entry);
  };

  const keys: Record<string, () => void> = {
    // Stops at the last row without wrapping. With 3 results and row 2 active, min(3, 2) stays at
    // 2; with none, the inner max turns -1 into 0, so `active` never goes negative.
    ArrowDown: () => setActive(Math.min(active + 1, Math.max(results.length - 1, 0))),
    ArrowUp: () => setActive(Math.max(active - 1, 0)),
    Enter: () => pick(current),
  };
  const onKeyDown = (event: KeyboardEvent): void => {
    const act = keys[event.key];
    // While an input method is composing, Enter and the arrows belong to it. Keys without an
    // action keep their usual effect; the others lose it below, or the arrows would also move the
    // caret.
    if (act === undefined || event.nativeEvent.isComposing) return;
    event.preventDefault();
    act();
  };

  return (
    <Dialog title="Find in the journal" bare onClose={onClose} className={styles.finder}>
      <label className={styles.line}>
        <Search aria-hidden="true" />
        <input
          ref={field}
          type="text"
          role="combobox"
          aria-label="Find"
          aria-expanded={results.length > 0}
          aria-controls={listId}
          aria-activedescendant={current && `${listId}-${active}`}
          placeholder="Find a page, figure, chart or setting…"
          spellCheck={false}
          autoComplete="off"
          value={query}
          onChange={(event) => {
            setQuery(event.target.value);
            // A shorter list could otherwise leave `active` past its end: row 7 of 3 results has
            // no entry, and Enter would do nothing.
            setActive(0);
          }}
          onKeyDown={onKeyDown}
        />
        <kbd className="key">Esc</kbd>
      </label>
      {results.length === 0 ? (
        <p className={styles.nothing}>Nothing called “{query.trim()}”.</p>
      ) : (
        <div ref={list} id={listId} role="listbox" aria-label="Places" className={styles.list}>
          {results.map((entry, row) => {
            const { icon: Icon } = findPage(entry.page);
            return (
              // biome-ignore lint/a11y/useKeyWithClickEvents: the field above takes the keys
              <div
                key={entry.id}
                id={`${listId}-${row}`}
                role="option"
                aria-selected={row === active}
                tabIndex={-1}
                onPointerMove={() => setActive(row)}
                onClick={() => pick(entry)}
              >
                <Icon aria-hidden="true" />
                <span>{entry.label}</span>
                <span className={styles.where}>{entry.where}</span>
                {row === active && <CornerDownLeft size={14} aria-hidden="true" />}
              </div>
            );
          })}
        </div>
      )}
      <footer className={styles.hints}>
        <span>
          <kbd className="key">↑</kbd> <kbd className="key">↓</kbd> to move
        </span>
        <span>
          <kbd className="key">Enter</kbd> to jump there
        </span>
        <span>
          <kbd className="key">Ctrl</kbd> <kbd className="key">F</kbd> anywhere
        </span>
      </footer>
    </Dialog>
  );
}
