/*
 * Shows buttons, choices, progress bars and a list that can be rearranged, each in the states it
 * can take. The choices are wired to two shared states, so using one control also changes the
 * others that read the same state. The list keeps its own order, and nothing here is stored beyond
 * the component's life.
 */
import { Columns3, Download, GripVertical, Pencil, Plus, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../kit/buttons/Button';
import { IconButton } from '../kit/buttons/IconButton';
import { LinkButton } from '../kit/buttons/LinkButton';
import { Chip } from '../kit/choices/Chip';
import { Segmented } from '../kit/choices/Segmented';
import { Switch } from '../kit/choices/Switch';
import { TagChip } from '../kit/choices/TagChip';
import { TickLine } from '../kit/choices/TickLine';
import { ProgressBar } from '../kit/messages/ProgressBar';
import { useReorder } from '../kit/order/useReorder';
import { Part } from './Part';
import styles from './PartsPage.module.css';

/**
 * Value and label are the same text, so the state that holds the density must start with one of
 * these three.
 */
const DENSITIES = ['Compact', 'Cozy', 'Roomy'].map((label) => ({ value: label, label }));

export function ChoiceParts() {
  // Shared by the switch, the first tick line and both chips: turning one off turns off all four.
  // The line with `some` has a fixed `checked` of false, but what it reports still lands here.
  const [on, setOn] = useState(true);
  // Both segmented controls read and write this one, so the normal and the tight form show the
  // same choice.
  const [density, setDensity] = useState('Cozy');
  return (
    <>
      <Part title="Buttons">
        <Button kind="primary">Clear filters</Button>
        <Button icon={Download}>Export CSV</Button>
        <Button kind="quiet" icon={Columns3}>
          Columns
        </Button>
        <Button kind="danger" icon={Trash2}>
          Delete
        </Button>
        <Button disabled>Disabled</Button>
        <Button busy>Importing…</Button>
        <IconButton icon={Pencil} label="Edit" />
        <LinkButton icon={Plus}>Add value</LinkButton>
      </Part>
      <Part title="Choices">
        <Switch label="Switch" checked={on} onChange={setOn} />
        <TickLine checked={on} onChange={setOn}>
          Include the ticked trades
        </TickLine>
        <TickLine checked={false} some onChange={setOn}>
          Some of them
        </TickLine>
        <TickLine checked disabled onChange={setOn}>
          Disabled
        </TickLine>
        <Segmented label="Density" options={DENSITIES} value={density} onChange={setDensity} />
        <Segmented tight label="Density, low" options={DENSITIES} value={density} onChange={setDensity} />
        <Chip pressed={on} count={3} onClick={() => setOn(!on)}>
          London
        </Chip>
        <TagChip pressed={on} onClick={() => setOn(!on)}>
          Held to plan
        </TagChip>
      </Part>
      <Part title="Progress">
        <div className={styles.narrow}>
          <ProgressBar label="June P&L" percent={44} />
        </div>
        <div className={styles.narrow}>
          <ProgressBar label="Room left" percent={20} tone="fall" />
        </div>
      </Part>
      <Part title="A list to rearrange">
        <List />
      </Part>
    </>
  );
}

/**
 * Each text is at once the row's key, its name and the id given to the drag helpers, so no text
 * may come twice.
 */
function List() {
  const [order, setOrder] = useState(['Patience', 'Stop moved', 'Full size', 'News']);
  // The hook gets the order and its setter, and gives back props for two places: the whole row
  // takes the target props, while only the grip button takes the source props. `sideOf` is read
  // here just as yes or no, so a row gets the same class for whichever side it names.
  const drag = useReorder(order, setOrder, 'down');
  return (
    <ul className={styles.list}>
      {order.map((id) => (
        <li key={id} className={drag.sideOf(id) ? styles.drop : undefined} {...drag.targetProps(id)}>
          <button type="button" title="Drag to move" aria-label={`Move ${id}`} {...drag.sourceProps(id)}>
            <GripVertical aria-hidden />
          </button>
          {id}
        </li>
      ))}
    </ul>
  );
}
