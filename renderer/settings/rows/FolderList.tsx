/*
 * Lists folder paths, with a warning where something is missing and buttons to open or drop a
 * folder. It keeps no state: the entries come in as props, and a click hands the path back. A
 * field that is left out counts as true, so a path alone shows no warning, while `found: false`
 * shows "Not found" whatever `hasPrices` says and takes the open button away.
 */
import { FolderOpen, X } from 'lucide-react';
import { IconButton } from '../../kit/buttons/IconButton';
import styles from './FolderList.module.css';

/** `found` and `hasPrices` are left out where nobody looked. */
type FolderEntry = { path: string; found?: boolean; hasPrices?: boolean };

type FolderListProps = {
  /**
   * The path is also the React key, so no path may stand here twice.
   */
  folders: readonly FolderEntry[];
  onOpen: (path: string) => void;
  /**
   * Without it the entries have no remove button.
   */
  onRemove?: (path: string) => void;
};

/** Folders that a setting uses besides its main one. */
export function FolderList({ folders, onOpen, onRemove }: FolderListProps) {
  if (folders.length === 0) return null;
  return (
    <ul className={styles.folders}>
      {folders.map(({ path, found = true, hasPrices = true }) => (
        <li key={path}>
          <span title={path}>{path}</span>
          {!(found && hasPrices) && <span className="error">{found ? 'No price files here' : 'Not found'}</span>}
          {found && (
            <IconButton
              small
              icon={FolderOpen}
              label={`Open ${path}`}
              title="Open in File Explorer"
              onClick={() => onOpen(path)}
            />
          )}
          {onRemove && (
            <IconButton
              small
              icon={X}
              label={`Stop using ${path}`}
              title="Stop using this folder"
              onClick={() => onRemove(path)}
            />
          )}
        </li>
      ))}
    </ul>
  );
}
