/*
 * Shows the chosen groups of both lists as chips, those to take before those to skip, and nothing
 * at all when none is chosen. Pressing a chip toggles its group in the list it came from, which
 * removes it.
 */
import { X } from 'lucide-react';
import type { Dimension } from '../../../shared/edge/dimension';
import { dimensionById } from '../../../shared/edge/dimensionById';
import type { ChoiceList } from '../../../shared/simulator/settings/groupChoice';
import type { SimulatorSettings } from '../../../shared/simulator/settings/simulatorSettings';
import { classNames } from '../../kit/styles/classNames';
import styles from './Groups.module.css';

export type ToggleGroup = (list: ChoiceList, dimension: string, key: string) => void;

type GroupChipsProps = { settings: SimulatorSettings; dimensions: readonly Dimension[]; onToggle: ToggleGroup };

/**
 * The literal types from "as const" let list serve as a key of the settings and as an argument of
 * onToggle.
 */
const LISTS = [
  { list: 'keep', name: 'only take', prefix: '' },
  { list: 'skip', name: 'skip', prefix: 'Skip ' },
] as const;

/** The groups that are chosen, whichever dimension is being looked at. */
export function GroupChips({ settings, dimensions, onToggle }: GroupChipsProps) {
  const chips = LISTS.flatMap(({ list, name, prefix }) =>
    Object.entries(settings[list]).flatMap(([id, keys]) =>
      keys.map((key) => {
        // Doubles as the React key, so it names list and dimension: the same group key may occur
        // in several. A dimension that is no longer found shows its id.
        const title = `Remove ${name}: ${dimensionById(dimensions, id)?.title ?? id} ${key}`;
        return { list, id, key, text: prefix + key, title };
      }),
    ),
  );
  if (chips.length === 0) return null;
  return (
    <ul className={styles.chips}>
      {chips.map(({ list, id, key, text, title }) => (
        <li key={title}>
          <button
            type="button"
            className={classNames('badge', list === 'skip' ? 'fall' : 'strong')}
            title={title}
            onClick={() => onToggle(list, id, key)}
          >
            {text}
            <X aria-hidden />
          </button>
        </li>
      ))}
    </ul>
  );
}
