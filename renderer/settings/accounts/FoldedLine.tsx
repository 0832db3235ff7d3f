import { ChevronDown } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { toggled } from '../../../shared/values/toggled';
import { buttonClass } from '../../kit/buttons/Button';
import styles from './FoldedLine.module.css';

export type LinePart = { id: string; label: string; content: () => ReactNode };

type FoldedLineProps = {
  /** Says to a screen reader whose parts they are. */
  name: string;
  /** The line itself. */
  children: ReactNode;
  /** Side facts under it. */
  facts: string;
  /** What unfolds below, each by a button of its own; several can be open. */
  parts: readonly LinePart[];
  /** The part that is open from the start. */
  startsWith?: string;
  /** The setting that one of them holds, as the search names it. */
  setting?: string;
  /** Stands right under the line, for a question about it. */
  below?: ReactNode;
};

/** An entry of a list whose details stay folded until they are asked for. */
export function FoldedLine({ name, children, facts, parts, startsWith, setting, below }: FoldedLineProps) {
  const [open, setOpen] = useState<readonly string[]>(startsWith === undefined ? [] : [startsWith]);
  const toggle = (id: string) => setOpen(toggled(open, id));
  return (
    <li className={styles.line} data-setting-name={setting}>
      <div className={styles.head}>{children}</div>
      <div className={styles.facts}>
        <span className="muted small">{facts}</span>
        <span className={styles.parts}>
          {parts.map(({ id, label }) => (
            <button
              key={id}
              type="button"
              className={buttonClass('quiet')}
              aria-expanded={open.includes(id)}
              aria-description={name}
              onClick={() => toggle(id)}
            >
              {label}
              <ChevronDown className="chevron" aria-hidden />
            </button>
          ))}
        </span>
      </div>
      {below}
      {parts.map(({ id, content }) => open.includes(id) && <div key={id}>{content()}</div>)}
    </li>
  );
}
