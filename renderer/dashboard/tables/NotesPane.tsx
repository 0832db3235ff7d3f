/*
 * Shows the dashboard's notes in a text field that saves as one types. The outer component loads
 * the stored text and shows a disabled field until it is there; the inner one then takes it as its
 * starting text and handles changes, saving and messages.
 */
import { kestrune } from '../../../bridge/client';
import { MAX_DASHBOARD_NOTES } from '../../../shared/settings/dashboardNotes';
import { useLoaded } from '../../kit/background/useLoaded';
import { ChartBox } from '../../kit/charts/ChartBox';
import { fullText } from '../../kit/fields/fullText';
import { TextArea } from '../../kit/fields/TextArea';
import { STATUS_TEXT, useAutosavedText } from '../../kit/fields/useAutosavedText';
import type { ChartPaneProps } from '../charts/chartPanes';
import styles from './NotesPane.module.css';

/**
 * Shared by the disabled and the live field, so that the swap between them doesn't change how the
 * pane looks.
 */
const FIELD = {
  'aria-label': 'Dashboard notes',
  placeholder: 'Write a note for yourself…',
  spellCheck: true,
  maxLength: MAX_DASHBOARD_NOTES,
  className: styles.notes,
};

export function NotesPane({ title }: ChartPaneProps) {
  // Null means not loaded yet. Empty notes are an empty string and get the live field.
  const { value } = useLoaded(() => kestrune.getDashboardNotes(), []);
  return (
    <ChartBox title={title} hint="Your own notes, kept in the journal. They save by themselves.">
      {value === null ? <textarea {...FIELD} disabled /> : <Notes stored={value} />}
    </ChartBox>
  );
}

/**
 * A component of its own, since a hook can't be called conditionally: it mounts only once the
 * stored text is known, so nothing can be typed over notes that haven't arrived.
 */
function Notes({ stored }: { stored: string }) {
  const { text, status, change, flush } = useAutosavedText({
    textKey: 'dashboard notes',
    stored,
    save: kestrune.setDashboardNotes,
  });
  // Null while there is nothing to say about the length limit; the notice is then left out.
  const full = fullText(text, MAX_DASHBOARD_NOTES);
  return (
    <div className={styles.pane}>
      <TextArea {...FIELD} value={text} onChange={(event) => change(event.target.value)} onBlur={flush} />
      {status === 'failed' && (
        <p role="alert" className="small error">
          {STATUS_TEXT.failed}
        </p>
      )}
      {full !== null && (
        <p role="status" className="small muted">
          {full}
        </p>
      )}
    </div>
  );
}
