/*
 * Shows the help window: a list of topics beside the page that is chosen. The page prop picks the
 * first topic, and after that the topic buttons set the state that title, mark and body are
 * derived from. A topic is looked up in GUIDES on each render, and finding none means the support
 * page.
 */
import { X } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '../../kit/buttons/IconButton';
import { Dialog } from '../../kit/dialogs/Dialog';
import { GUIDES } from './guides';
import styles from './HelpDialog.module.css';
import { SupportActions } from './SupportActions';

type HelpDialogProps = {
  /** A guide's id; anything else opens the support page. */
  page: string;
  onClose: () => void;
};

export function HelpDialog({ page, onClose }: HelpDialogProps) {
  // The prop counts for the first render alone. A later change of page doesn't move a dialog that
  // is already open; it has to be mounted anew.
  const [current, setCurrent] = useState(page);
  const guide = GUIDES.find(({ id }) => id === current);
  const title = guide?.title ?? 'Support';

  // False becomes undefined so that React leaves the attribute out on the other buttons. The id
  // 'support' works because no guide bears it.
  const topic = (id: string, label: string, isCurrent: boolean) => (
    <button key={id} type="button" aria-current={isCurrent || undefined} onClick={() => setCurrent(id)}>
      {label}
    </button>
  );

  return (
    <Dialog title={title} bare onClose={onClose} className={styles.dialog}>
      <nav className={`places ${styles.topics}`} aria-label="Help topics">
        <h3>Guides</h3>
        {GUIDES.map(({ id, title: label }) => topic(id, label, id === guide?.id))}
        <h3>Help</h3>
        {topic('support', 'Support', guide === undefined)}
      </nav>
      <section className={styles.page}>
        <header>
          <h2>{title}</h2>
          <IconButton icon={X} label="Close" title="Close (Esc)" onClick={onClose} />
        </header>
        {/* A new element for each page, so that it opens at its beginning. */}
        <div key={guide?.id} className={guide ? `${styles.body} ${styles.guide}` : styles.body}>
          {guide ? guide.body : <SupportActions />}
        </div>
      </section>
    </Dialog>
  );
}
