/*
 * Lists the items of each section with one button to add and one to remove, and passes the choice
 * to `onSet`. It isn't told which trades hold an item already, so both buttons are offered for
 * each.
 */
import type { Tag, TagGroup } from '../../../shared/trades/tags';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { CutText } from '../../kit/rows/CutText';
import styles from './BulkTagMenu.module.css';

type BulkTagMenuProps = {
  sections: readonly TagGroup[];
  /** Whether each list stands under its name. */
  named: boolean;
  onSet: (tag: Tag, selected: boolean) => void;
};

/** Sets or removes items on many trades, one after the other. */
export function BulkTagMenu({ sections, named, onSet }: BulkTagMenuProps) {
  // Looks only at the number of sections. The caller must drop those without items, or they would
  // appear as empty lists instead of this hint.
  if (sections.length === 0) {
    return <p className={styles.empty}>No items yet. Add them in Settings → Tags &amp; checklists.</p>;
  }
  return sections.map(({ id, name, tags }) => (
    <section key={id} aria-label={name}>
      {named && <p className="caption">{name}</p>}
      <ul>
        {tags.map((tag) => (
          <li key={tag.id} className={styles.item}>
            <CutText>{tag.name}</CutText>
            <LinkButton aria-label={`Add ${tag.name}`} onClick={() => onSet(tag, true)}>
              Add
            </LinkButton>
            <LinkButton aria-label={`Remove ${tag.name}`} onClick={() => onSet(tag, false)}>
              Remove
            </LinkButton>
          </li>
        ))}
      </ul>
    </section>
  ));
}
