import { Plus } from 'lucide-react';
import type { ReactNode } from 'react';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { onePress } from '../../kit/buttons/onePress';
import styles from './RuleList.module.css';

type RuleListProps = {
  caption: string;
  /** Said in place of the lines while there is none. */
  none?: string;
  add?: { label: string; onAdd: () => void; most: number };
  /** The lines, each a `li`. */
  lines: readonly ReactNode[];
  /** Below the lines. */
  children?: ReactNode;
};

/** A list among the fields of an account's or a preset's rules. */
export function RuleList({ caption, none, add, lines, children }: RuleListProps) {
  const isFull = add !== undefined && lines.length >= add.most;
  return (
    <section className={styles.list} aria-label={caption}>
      <header>
        <span className="muted">{caption}</span>
        {add && (
          <LinkButton
            icon={Plus}
            disabled={isFull}
            title={isFull ? `There is room for ${add.most}` : undefined}
            onClick={onePress(add.onAdd)}
          >
            {add.label}
          </LinkButton>
        )}
      </header>
      {lines.length === 0 ? none && <p className="muted small">{none}</p> : <ul>{lines}</ul>}
      {children}
    </section>
  );
}
