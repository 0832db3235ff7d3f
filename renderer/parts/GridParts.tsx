/*
 * Shows five sample panes in a grid that the user can rearrange. `PANES` and `BOXES` describe the
 * same ids, one by title and limits, the other by starting place, and `RECORD` tells
 * `useArrangedLayout` how to make a fresh layout and how to read a stored one. The layout from
 * that hook goes into `PaneGrid`, and changed boxes come back through `setLayout`. The switch and
 * the grid share the `customizing` state, so either can turn it on or off.
 */
import { useState } from 'react';
import { isRecord } from '../../shared/values/checks';
import { Switch } from '../kit/choices/Switch';
import { entriesById, type GridBox, gridBoxes, savedBox } from '../kit/grid/gridBox';
import type { GridPane } from '../kit/grid/gridPane';
import { PaneGrid } from '../kit/grid/PaneGrid';
import { useArrangedLayout } from '../kit/grid/useArrangedLayout';
import styles from './PartsPage.module.css';

type PaneId = 'figures' | 'facts' | 'chart' | 'notes' | 'table';

/**
 * Typed by `PaneId`, so a new id doesn't compile until it has an entry here. The grid reads
 * `minSize`, and `normalize` passes it on for stored boxes as well.
 */
const PANES: Record<PaneId, GridPane> = {
  figures: { title: 'Figures', minSize: { w: 10, h: 20 }, height: 'content' },
  facts: { title: 'Facts', minSize: { w: 10, h: 20 }, height: 'content' },
  chart: { title: 'Chart', minSize: { w: 10, h: 30 }, alwaysShown: true },
  notes: { title: 'Notes', minSize: { w: 10, h: 30 } },
  table: { title: 'Table', minSize: { w: 10, h: 20 }, height: 'exact' },
};
/**
 * Two rows without gaps or overlaps: the first three boxes are 16 wide and reach from x 0 to 48,
 * and the second row starts at y 40, where they end, with notes from 0 to 16 and the table from 16
 * to 48.
 */
const BOXES = gridBoxes<PaneId>({
  figures: { x: 0, y: 0, w: 16, h: 40 },
  facts: { x: 16, y: 0, w: 16, h: 40 },
  chart: { x: 32, y: 0, w: 16, h: 40 },
  notes: { x: 0, y: 40, w: 16, h: 50 },
  table: { x: 16, y: 40, w: 32, h: 50 },
});

type SampleLayout = { version: 1; boxes: GridBox<PaneId>[] };
const RECORD = {
  key: 'ui.partsLayout',
  // Copies each box, so a change made to a layout in use can't reach `BOXES`, which `normalize`
  // also reads.
  fresh: (): SampleLayout => ({ version: 1, boxes: BOXES.map((box) => ({ ...box })) }),
  // Walks `BOXES` and not the stored list, so the result has one box for each known id, in that
  // order. Stored boxes with other ids drop out, and for an id that wasn't stored `savedBox` gets
  // undefined together with the starting box.
  normalize(stored: unknown): SampleLayout {
    const entries = entriesById(isRecord(stored) ? stored.boxes : null);
    return { version: 1, boxes: BOXES.map((box) => savedBox(entries.get(box.id), box, PANES[box.id].minSize)) };
  },
  // Looks at the version alone; the boxes themselves are dealt with in `normalize`.
  isCurrent: (stored: unknown) => isRecord(stored) && stored.version === 1,
};

export function GridParts() {
  const [customizing, setCustomizing] = useState(false);
  const { layout, setLayout, arranging } = useArrangedLayout(RECORD);
  return (
    <section className={styles.part} aria-label="Boxes to arrange">
      <h2>Boxes to arrange</h2>
      <div className={styles.row}>
        <Switch label="Customize" checked={customizing} onChange={setCustomizing} />
      </div>
      <PaneGrid
        name="Sample"
        panes={PANES}
        boxes={layout.boxes}
        onBoxesChange={(boxes) => setLayout({ ...layout, boxes })}
        arranging={arranging}
        customizing={customizing}
        onCustomizingChange={setCustomizing}
      >
        {(id) => <Pane id={id} />}
      </PaneGrid>
    </section>
  );
}

/**
 * The chart and the notes show just their title. The table's last share is the sum of the six
 * before it, 1 + 2 + … + 6 = 21, so the total adds up: 2024 starts with 24 × 1 × 41 = $984.00 and
 * ends with 24 × 21 × 41 = $20,664.00.
 */
function Pane({ id }: { id: PaneId }) {
  return (
    <article className={`card ${styles.pane}`}>
      <h3>{PANES[id].title}</h3>
      {id === 'figures' && (
        <>
          <p className="headline gain">+$9,450.71</p>
          <p>{'A narrow box breaks these words into more lines, and so it has to be higher. '.repeat(6)}</p>
        </>
      )}
      {id === 'facts' && (
        <dl className="facts">
          {['Contracts', 'Trades per day', 'Longest drawdown', 'Average hold', 'Commissions', 'Current streak'].map(
            (label, place) => (
              <div key={label}>
                <dt>{label}</dt>
                <dd>{place * 7 + 3}</dd>
              </div>
            ),
          )}
        </dl>
      )}
      {id === 'table' && (
        <table className="figures-table">
          <thead>
            <tr>
              {['Year', 'Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Total'].map((month) => (
                <th key={month}>{month}</th>
              ))}
            </tr>
          </thead>
          <tbody>
            {[2024, 2025, 2026].map((year) => (
              <tr key={year}>
                <th>{year}</th>
                {[1, 2, 3, 4, 5, 6, 21].map((share) => (
                  <td key={share}>${((year - 2000) * share * 41).toLocaleString('en-US')}.00</td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      )}
    </article>
  );
}
