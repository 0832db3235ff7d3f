import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { DropdownOption } from '../../kit/menus/DropdownOption';
import { tagIdsOf, visibleItems } from '../tags/tagText';
import { useTagChange } from '../tags/useTagChange';
import { CellMenu } from './CellMenu';
import styles from './CellMenu.module.css';
import type { TagSetter } from './tradeTagSetter';

type StrategyCellProps = {
  trade: StoredTrade;
  /** The names of the trade's strategies. */
  name: string;
  groups: readonly TagGroup[];
  onSetTag: TagSetter;
};

export function StrategyCell({ trade, name, groups, onSetTag }: StrategyCellProps) {
  const { change, refusal } = useTagChange(trade, onSetTag);

  return (
    <CellMenu label={name} title="Change the strategy" name="Strategy">
      {(close) => {
        const chosen = tagIdsOf(trade);
        const offered = groups
          .filter(({ kind }) => kind === 'strategy')
          .flatMap((group) => visibleItems(group, chosen));
        const own = offered.filter((tag) => chosen.has(tag.id));
        if (offered.length === 0) {
          return <p className={styles.note}>No strategies yet. Add them in Settings → Tags & checklists.</p>;
        }
        return (
          <>
            <DropdownOption
              selected={own.length === 0}
              onSelect={async () => {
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
