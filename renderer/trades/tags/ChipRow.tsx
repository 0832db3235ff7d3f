import { isDayList, type Tag, type TagGroup } from '../../../shared/trades/tags';
import { typedNumber } from '../../../shared/values/typedNumber';
import { TagChip, TagField } from '../../kit/choices/TagChip';
import { useSavedText } from '../../kit/fields/useSavedText';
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
  if (items.length === 0) return <NoItems />;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset draws its own box and can't be a flex row
    <div className={styles.row} role="group" aria-label={group.name}>
      {items.map((tag) => {
        if (tag.gaugeMax !== null) {
          return (
            <GaugeChip
              key={tag.id}
              tag={tag}
              max={tag.gaugeMax}
              score={scores.get(tag.id) ?? null}
              onChange={onChange}
            />
          );
        }
        const on = scores.has(tag.id);
        return (
          <TagChip
            key={tag.id}
            pressed={on}
            retired={tag.retired}
            title={
              tag.retired ? `Retired: click to remove from this ${isDayList(group.kind) ? 'day' : 'trade'}` : undefined
            }
            onClick={() => void onChange(tag, !on)}
          >
            {tag.name}
          </TagChip>
        );
      })}
    </div>
  );
}

export function NoItems() {
  return <p className="muted">No items yet. Add them in Settings → Tags & checklists.</p>;
}

type GaugeChipProps = { tag: Tag; max: number; score: number | null; onChange: TagChange };

function GaugeChip({ tag, max, score, onChange }: GaugeChipProps) {
  const box = useSavedText<number | null>({
    stored: score,
    write: (value) => (value === null ? '' : String(value)),
    read: readScore,
    whole: true,
    async onSave(value) {
      // After a refusal the saved score stands there again, and the row's owner says why.
      await (value === null ? onChange(tag, false) : onChange(tag, true, value));
    },
  });

  return (
    <TagField on={score !== null} title={tag.lowerIsBetter ? 'Lower is better' : undefined}>
      {tag.name}
      <span>
        <input
          type="text"
          inputMode="decimal"
          placeholder="–"
          aria-label={`${tag.name} score out of ${max}`}
          {...box.props}
        />
        /{max}
      </span>
    </TagField>
  );
}

function readScore(text: string): number | null | undefined {
  return text.trim() === '' ? null : typedNumber(text);
}
