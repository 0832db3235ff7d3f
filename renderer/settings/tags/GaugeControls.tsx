import { useState } from 'react';
import type { Tag } from '../../../shared/trades/tags';
import { TickLine } from '../../kit/choices/TickLine';
import { SavedField } from '../../kit/fields/SavedField';
import styles from './GaugeControls.module.css';
import type { SendTagCommand } from './TagSettings';

const DEFAULT_GAUGE_MAX = 10;

type GaugeControlsProps = { tag: Tag; send: SendTagCommand };

/** Makes an item a score, and says how high it goes and which end is the good one. */
export function GaugeControls({ tag, send }: GaugeControlsProps) {
  const { id, name, gaugeMax, lowerIsBetter } = tag;
  // Unticked by mistake, a gauge comes back with the maximum that it had.
  const [lastMax, setLastMax] = useState(gaugeMax ?? DEFAULT_GAUGE_MAX);
  if (gaugeMax !== null && gaugeMax !== lastMax) setLastMax(gaugeMax);
  const set = (fields: Partial<Pick<Tag, 'gaugeMax' | 'lowerIsBetter'>>) =>
    send({ type: 'setGauge', tagId: id, gaugeMax, lowerIsBetter, ...fields });
  return (
    <span className={styles.gauge}>
      <TickLine
        aria-description={name}
        checked={gaugeMax !== null}
        onChange={(on) => set({ gaugeMax: on ? lastMax : null })}
      >
        Gauge
      </TickLine>
      {gaugeMax !== null && (
        <>
          <span>
            out of
            <SavedField
              aria-label={`${name} maximum score`}
              inputMode="numeric"
              stored={gaugeMax}
              write={String}
              // The journal says what is wrong with a number; the field shows the stored one again meanwhile.
              read={Number}
              onSave={async (max) => void (await set({ gaugeMax: max }))}
              whole
            />
          </span>
          <TickLine aria-description={name} checked={lowerIsBetter} onChange={(lower) => set({ lowerIsBetter: lower })}>
            Lower is better
          </TickLine>
        </>
      )}
    </span>
  );
}
