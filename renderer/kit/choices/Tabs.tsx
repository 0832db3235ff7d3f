/*
 * Draws a strip of tabs whose choice the caller holds: `active` comes in, and a click or a moving
 * key sends the new id out through `onChange`. The active tab is the strip's one stop for the Tab
 * key. From there `move` asks `tabAfterKey` for the next place, reports that tab and gives it the
 * focus.
 */
import type { LucideIcon } from 'lucide-react';
import { type KeyboardEvent, useRef } from 'react';
import styles from './Tabs.module.css';

export type Tab<Id extends string> = { id: Id; label: string; icon?: LucideIcon };

type TabsProps<Id extends string> = {
  tabs: readonly Tab<Id>[];
  active: Id;
  onChange: (id: Id) => void;
  label: string;
  /** The shown panel has the element id `<idPrefix>-panel-<id>`, its tab `<idPrefix>-tab-<id>`. */
  idPrefix: string;
};

export function Tabs<Id extends string>({ tabs, active, onChange, label, idPrefix }: TabsProps<Id>) {
  const strip = useRef<HTMLDivElement>(null);

  const move = (event: KeyboardEvent) => {
    // No array has an entry at -1, so a key that doesn't move leaves `next` undefined and keeps
    // its usual effect; an empty strip ends the same way.
    const next =
      tabs[
        tabAfterKey(
          event.key,
          tabs.findIndex((tab) => tab.id === active),
          tabs.length,
        ) ?? -1
      ];
    if (!next) return;
    event.preventDefault();
    onChange(next.id);
    // An id may hold characters that mean something in a selector, hence the escape.
    strip.current?.querySelector<HTMLElement>(`#${CSS.escape(`${idPrefix}-tab-${next.id}`)}`)?.focus();
  };

  return (
    <div role="tablist" aria-label={label} className={styles.tabs} ref={strip} onKeyDown={move}>
      {tabs.map(({ id, label: text, icon: Icon }) => (
        <button
          key={id}
          type="button"
          role="tab"
          id={`${idPrefix}-tab-${id}`}
          aria-controls={`${idPrefix}-panel-${id}`}
          aria-selected={id === active}
          tabIndex={id === active ? 0 : -1}
          onClick={() => onChange(id)}
        >
          {Icon && <Icon size={15} aria-hidden />}
          {text}
        </button>
      ))}
    </div>
  );
}

/** The place that a key leads to from `place` in a strip of `count` tabs; nothing for a key that doesn't move. */
export function tabAfterKey(key: string, place: number, count: number): number | undefined {
  switch (key) {
    case 'ArrowRight':
      return (place + 1) % count;
    case 'ArrowLeft':
      // Adding `count` keeps the remainder from going negative: from place 0 of 3, (0 - 1 + 3) % 3
      // gives 2.
      return (place - 1 + count) % count;
    case 'Home':
      return 0;
    case 'End':
      return count - 1;
    default:
      return undefined;
  }
}
