/*
 * Lays out a trade's tag lists by kind: strategies as chips, the pre-trade checklist as tick
 * lines, other checklists as chips under one heading. All of them read the same scores, taken from
 * the trade, and send changes through the same function. One refusal message at the end therefore
 * serves every list.
 */
import { type CSSProperties, Fragment } from 'react';
import type { TagGroup, TagGroupKind } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { TickLine } from '../../kit/choices/TickLine';
import { ChipRow, NoItems } from './ChipRow';
import styles from './TradeTags.module.css';
import { scoresOf, visibleItems } from './tagText';
import { useTradeTagChange } from './useTradeTagChange';

type TradeTagsProps = { trade: StoredTrade; groups: readonly TagGroup[] };

/**
 * Rows in a column of pre-trade boxes before the next column begins.
 */
const MOST_ROWS = 6;

/** Strategy and checklists of one trade, each change saved at once. Give it the trade's id as its `key`. */
export function TradeTags({ trade, groups }: TradeTagsProps) {
  const { change, refusal } = useTradeTagChange(trade);
  // Worked out from the trade at each drawing and not kept as state, so a tick shows once the
  // changed trade is passed in.
  const scores = scoresOf(trade);
  const listsOf = (kind: TagGroupKind) =>
    groups.filter((group) => group.kind === kind).map((group) => ({ group, items: visibleItems(group, scores) }));
  // A group without visible items stays in the list, so its heading is drawn with a note below it.
  const pretrade = listsOf('pretrade');
  const checklists = listsOf('checklist');

  /** How many of the offered items are on the trade. */
  const share = (lists: typeof pretrade) => {
    // Counts across all lists handed in, not per group: two checklists of 3 and 5 items with 4 of
    // them on the trade give 4/8.
    const items = lists.flatMap((list) => list.items);
    return (
      <span className={styles.share}>
        {items.filter(({ id }) => scores.has(id)).length}/{items.length}
      </span>
    );
  };

  return (
    <section className={styles.tags}>
      {listsOf('strategy').map(({ group, items }) => (
        <div key={group.id}>
          <h3>Strategy</h3>
          <ChipRow group={group} items={items} scores={scores} onChange={change} />
        </div>
      ))}
      {pretrade.map(({ group, items }) => (
        <div key={group.id} className={styles.pretrade}>
          <h3>Pre-trade checklist {share(pretrade)}</h3>
          {items.length === 0 && <NoItems />}
          <div className={styles.ticks} style={rowsFor(items.length)}>
            {items.map((tag) => (
              <TickLine key={tag.id} checked={scores.has(tag.id)} onChange={(ticked) => void change(tag, ticked)}>
                {tag.name}
              </TickLine>
            ))}
          </div>
        </div>
      ))}
      {checklists.length > 0 && (
        <div>
          <h3>Checklist {share(checklists)}</h3>
          <div className={styles.lists}>
            {checklists.map(({ group, items }) => (
              <Fragment key={group.id}>
                <span className="muted">{group.name}</span>
                <ChipRow group={group} items={items} scores={scores} onChange={change} />
              </Fragment>
            ))}
          </div>
        </div>
      )}
      {refusal !== null && (
        <p role="alert" className="error">
          {refusal}
        </p>
      )}
    </section>
  );
}

/** The boxes fill one column after the other. */
function rowsFor(items: number): CSSProperties {
  // 4 items make 4 rows; 9 items make 6, and the other 3 go into a second column. An empty list
  // still asks for 1 row, since CSS doesn't accept a repeat count of 0.
  return { gridTemplateRows: `repeat(${Math.min(Math.max(items, 1), MOST_ROWS)}, auto)` };
}
