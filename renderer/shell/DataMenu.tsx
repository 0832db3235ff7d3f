/*
 * A dropdown with one entry, which starts a Trades-list import through the caller. The importing
 * flag comes from outside: while it is set, the button's text changes and the entry is disabled,
 * so a second import can't be started from here.
 */
import { Database, FileDown } from 'lucide-react';
import { buttonClass } from './controls/Button';
import { ContextMenuItem } from './controls/ContextMenuItem';
import { Dropdown } from './controls/Dropdown';

type DataMenuProps = {
  label?: string;
  /** A Trades-list import started here is running. */
  importing: boolean;
  onImport: () => void;
};

/** Moves trades in and out of the journal. */
export function DataMenu({ label = 'Data', importing, onImport }: DataMenuProps) {
  const text = importing ? 'Importing…' : label;
  return (
    <Dropdown
      label={
        <>
          <Database aria-hidden="true" />
          <span>{text}</span>
        </>
      }
      name={text}
      title={text}
      chevron={false}
      align="end"
      buttonClassName={buttonClass('quiet')}
    >
      {(close) => (
        <ContextMenuItem
          icon={FileDown}
          note="Sierra Chart .txt"
          disabled={importing}
          onSelect={() => {
            // Closes first, so the menu is not left open over whatever the import brings up.
            close();
            onImport();
          }}
        >
          Import Trades list…
        </ContextMenuItem>
      )}
    </Dropdown>
  );
}
