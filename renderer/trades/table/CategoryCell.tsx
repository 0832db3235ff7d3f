/*
 * Shows a trade's items of one tag group as cell text, and opens chips to change them. A change
 * goes through the trade's tag hook, whose refusal appears under the chips while the menu is open.
 */
import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { ChipRow } from '../tags/ChipRow';
import { categoryNames, scoresOf, visibleItems } from '../tags/tagText';
import { useTradeTagChange } from '../tags/useTradeTagChange';
import { CellMenu } from './CellMenu';
import styles from './CellMenu.module.css';

type CategoryCellProps = { trade: StoredTrade; group: TagGroup };

/** The items of one checklist on a trade; its menu stays open so that several can be ticked and scored. */
export function CategoryCell({ trade, group }: CategoryCellProps) {
  const { change, refusal } = useTradeTagChange(trade);

  // The function below ignores the `close` it is handed, so a pick leaves the menu open. It runs
  // only while the menu is open, which spares closed cells the work on scores.
  return (
    <CellMenu label={categoryNames(trade, group)} title={`Pick ${group.name}`} name={group.name} role="dialog" muted>
      {() => {
        const scores = scoresOf(trade);
        return (
          <div className={styles.chips}>
            <ChipRow group={group} items={visibleItems(group, scores)} scores={scores} onChange={change} />
            {refusal !== null && (
              <p className={styles.refusal} role="alert">
                {refusal}
              </p>
            )}
          </div>
        );
      }}
    </CellMenu>
  );
}
