import { useState } from 'react';
import type { Tag, TagGroup } from '../../shared/trades/tags';
import { TagChip, TagField } from '../kit/controls/TagChip';
import styles from './ChipRow.module.css';
import type { TagScores } from './tagText';

/** Puts an item on the record or takes it off; answers whether the change was accepted. */
export type TagChange = (tag: Tag, selected: boolean, score?: number) => Promise<boolean>;

type ChipRowProps = {
  group: TagGroup;
  /** The list's items that are offered for this record. */
  items: readonly Tag[];
  scores: TagScores;
  onChange: TagChange;
};

/** The items of one list on one record: a trade or a trading day. */
export function ChipRow({ group, items, scores, onChange }: ChipRowProps) {
  if (items.length === 0) return <p className="muted">No items yet. Add them in Settings → Tags & checklists.</p>;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset draws its own box and can't be a flex row
    <div className={styles.row} role="group" aria-label={group.name}>
      {items.map((tag) => {
        const on = scores.has(tag.id);
        if (tag.gaugeMax !== null) {
          const score = scores.get(tag.id) ?? null;
          return (
            <GaugeChip key={`${tag.id} ${score}`} tag={tag} max={tag.gaugeMax} score={score} onChange={onChange} />
          );
        }
        return (
          <TagChip
            key={tag.id}
            pressed={on}
            retired={tag.retired}
            title={tag.retired ? 'Retired: click to remove from this trade' : undefined}
            onClick={() => void onChange(tag, !on)}
          >
            {tag.name}
          </TagChip>
        );
      })}
    </div>
  );
}

type GaugeChipProps = { tag: Tag; max: number; score: number | null; onChange: TagChange };

function GaugeChip({ tag, max, score, onChange }: GaugeChipProps) {
  const saved = score === null ? '' : String(score);
  const [text, setText] = useState(saved);

  async function commit() {
    const typed = text.trim();
    if (typed === '') {
      if (score !== null) await onChange(tag, false);
      return;
    }
    const value = Number(typed);
    if (value === score) return;
    // A text that is no number would be refused without a word; the score it had is the better answer.
    if (!Number.isFinite(value) || !(await onChange(tag, true, value))) setText(saved);
  }

  return (
    <TagField on={score !== null} title={tag.lowerIsBetter ? 'Lower is better' : undefined}>
      {tag.name}
      <span>
        <input
          type="text"
          inputMode="decimal"
          placeholder="–"
          aria-label={`${tag.name} score out of ${max}`}
          value={text}
          onChange={(event) => setText(event.target.value)}
          onBlur={() => void commit()}
          onKeyDown={(event) => {
            if (event.key === 'Enter') event.currentTarget.blur();
          }}
        />
        /{max}
      </span>
    </TagField>
  );
}
