import { useMemo, useState } from 'react';
import { type ComboPart, MAX_COMBO_PARTS } from '../../shared/edge/combos/comboParts';
import { customCombo } from '../../shared/edge/combos/customCombo';
import type { Dimension } from '../../shared/edge/dimension';
import { type EdgeGroup, edgeGroups } from '../../shared/edge/edgeGroups';
import { comboLine } from '../../shared/edge/plan/groupTexts';
import type { ValueFunction } from '../../shared/stats/valueFunction';
import type { StoredTrade } from '../../shared/trades/trade';
import { formatNumber } from '../../shared/values/format';
import { Button } from '../kit/buttons/Button';
import { LinkButton } from '../kit/buttons/LinkButton';
import { Select } from '../kit/choices/Select';
import { useKeyLayer } from '../kit/focus/keyStack';
import styles from './ComboBuilder.module.css';

export type ComboAction<Id extends string> = { id: Id; label: string; tone?: 'focus' | 'avoid' };

type ComboBuilderProps<Id extends string> = {
  trades: readonly StoredTrade[];
  dimensions: readonly Dimension[];
  /** A combination with fewer trades says little. */
  minTrades: number;
  value: ValueFunction;
  format: (result: number) => string;
  actions: readonly ComboAction<Id>[];
  /** Whether the combination is one of the trader's own already. */
  isSaved: (group: EdgeGroup) => boolean;
  onSave: (parts: ComboPart[], group: EdgeGroup, action: Id) => void;
  onCancel: () => void;
};

/** Puts two or three groups of different breakdowns together into a combination. */
export function ComboBuilder<Id extends string>(props: ComboBuilderProps<Id>) {
  const { trades, dimensions, minTrades, value, format, actions, isSaved, onSave, onCancel } = props;
  useKeyLayer({ onEscape: onCancel });
  const [parts, setParts] = useState<ComboPart[]>(() =>
    dimensions.slice(0, 2).map(({ id }) => ({ dimension: id, key: '' })),
  );
  const combo = useMemo(
    () => (parts.every(({ key }) => key !== '') ? customCombo(trades, dimensions, parts, value, minTrades) : undefined),
    [parts, trades, dimensions, value, minTrades],
  );
  const isFree = ({ id }: Dimension) => parts.every((part) => part.dimension !== id);
  const next = dimensions.find(isFree);
  const setPart = (place: number, part: ComboPart) => setParts(parts.with(place, part));

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a box and a legend of its own
    <div ref={takeFocus} role="group" aria-label="New combination" className={styles.builder}>
      {parts.map((part, place) => {
        const dimension = dimensions.find(({ id }) => id === part.dimension);
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: a row stays, and keeps the keyboard, when its breakdown changes
          <div key={place} className={styles.part}>
            <Select
              label={`Breakdown ${place + 1}`}
              options={dimensions
                .filter((other) => other === dimension || isFree(other))
                .map(({ id, title }) => ({ value: id, label: title }))}
              value={part.dimension}
              onChange={(id) => setPart(place, { dimension: id, key: '' })}
            />
            {dimension && (
              <GroupSelect
                label={`Group ${place + 1}`}
                trades={trades}
                dimension={dimension}
                value={value}
                chosen={part.key}
                onChoose={(key) => setPart(place, { ...part, key })}
              />
            )}
            {place === 2 && <LinkButton onClick={() => setParts(parts.slice(0, 2))}>Remove</LinkButton>}
          </div>
        );
      })}
      {next && parts.length < MAX_COMBO_PARTS && (
        <LinkButton onClick={() => setParts([...parts, { dimension: next.id, key: '' }])}>
          + Add a third breakdown
        </LinkButton>
      )}
      <p className="small muted" role="status">
        {comboLine(combo, minTrades, format)}
        {combo && isSaved(combo) && ' Already in your combinations: saving sets its choice.'}
      </p>
      <div className={styles.actions}>
        {actions.map(({ id, label, tone }) => (
          <Button
            key={id}
            className={tone && styles[tone]}
            disabled={!combo}
            title={combo ? undefined : 'Choose a group in each breakdown'}
            onClick={() => combo && onSave(parts, combo, id)}
          >
            {label}
          </Button>
        ))}
        <LinkButton onClick={onCancel}>Cancel</LinkButton>
      </div>
    </div>
  );
}

/** It opens in place of the button that was pressed. */
function takeFocus(builder: HTMLElement | null): void {
  builder?.querySelector('select')?.focus();
}

type GroupSelectProps = {
  label: string;
  trades: readonly StoredTrade[];
  dimension: Dimension;
  value: ValueFunction;
  chosen: string;
  onChoose: (key: string) => void;
};

function GroupSelect({ label, trades, dimension, value, chosen, onChoose }: GroupSelectProps) {
  const groups = useMemo(() => edgeGroups(trades, dimension, value, 1), [trades, dimension, value]);
  const options = groups.map(({ key, trades }) => ({ value: key, label: `${key} (${formatNumber(trades.length)})` }));
  return (
    <Select
      label={label}
      options={[{ value: '', label: 'Choose a group…' }, ...options]}
      value={chosen}
      onChange={onChoose}
    />
  );
}
