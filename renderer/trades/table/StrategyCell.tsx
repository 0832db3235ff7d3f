/*
 * Shows a trade's strategies in a cell and lets them be changed from a menu there. The choices are
 * the visible items of the journal's strategy groups, and picks go through one change function,
 * tag by tag. Nothing about the trade is kept here: what is ticked follows from the trade passed
 * in.
 */
import type { StoredTrade } from '../../../shared/trades/trade';
import { useJournal } from '../../journal/journal';
import { DropdownOption } from '../../kit/menus/DropdownOption';
import { tagIdsOf, visibleItems } from '../tags/tagText';
import { useTradeTagChange } from '../tags/useTradeTagChange';
import { CellMenu } from './CellMenu';
import styles from './CellMenu.module.css';
import { EmptyMark } from './emptyAsLine';

type StrategyCellProps = {
  trade: StoredTrade;
  /** The names of the trade's strategies. */
  name: string;
};

export function StrategyCell({ trade, name }: StrategyCellProps) {
  const { tagGroups } = useJournal();
  const { change, refusal } = useTradeTagChange(trade);
  if (!tagGroups) return <EmptyMark />;

  return (
    <CellMenu label={name} title="Change the strategy" name="Strategy">
      {(close) => {
        const chosen = tagIdsOf(trade);
        const offered = tagGroups
          .filter(({ kind }) => kind === 'strategy')
          .flatMap((group) => visibleItems(group, chosen));
        // Built from the offered strategies, so None takes off nothing but these, whatever else
        // the trade carries.
        const own = offered.filter((tag) => chosen.has(tag.id));
        if (offered.length === 0) {
          return <p className={styles.note}>No strategies yet. Add them in Settings → Tags & checklists.</p>;
        }
        return (
          <>
            <DropdownOption
              selected={own.length === 0}
              onSelect={async () => {
                // With two strategies on the trade, two changes start together and closing waits
                // until both have settled.
                await Promise.allSettled(own.map((tag) => change(tag, false)));
                close();
              }}
            >
              None
            </DropdownOption>
            {offered.map((tag) => (
              <DropdownOption
                key={tag.id}
                selected={chosen.has(tag.id)}
                onSelect={async () => {
                  // Each pick toggles its own tag and leaves the others, so a trade can carry
                  // several strategies. The menu closes once the change is accepted.
                  if (await change(tag, !chosen.has(tag.id))) close();
                }}
              >
                {tag.name}
              </DropdownOption>
            ))}
            {refusal !== null && (
              <p className={styles.refusal} role="alert">
                {refusal}
              </p>
            )}
          </>
        );
      }}
    </CellMenu>
  );
}
