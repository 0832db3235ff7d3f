import { type ReactNode, useState } from 'react';
import { keepingProblem } from '../../../shared/settings/media';
import { useJournal } from '../../journal/journal';
import { Button } from '../../kit/buttons/Button';
import { Dialog } from '../../kit/dialogs/Dialog';
import { classNames } from '../../kit/styles/classNames';
import styles from './PreviewedImport.module.css';

type PreviewedImportProps<Result> = {
  title: string;
  doneTitle: string;
  /** What is brought in, under the title; `path` says where it lies. */
  source: string;
  path: string;
  /** What the import would do. */
  preview: (importing: boolean) => ReactNode;
  /** The preview found something to do. */
  hasWork: boolean;
  /** The button's words while it runs. */
  runningText: string;
  run: () => Promise<Result>;
  failedText: string;
  /** What the import did. */
  outcome: (result: Result) => ReactNode;
  onClose: () => void;
};

/** Shows what an import would do, carries it out, and tells what it did. */
export function PreviewedImport<Result>(props: PreviewedImportProps<Result>) {
  const { title, doneTitle, source, path, preview, hasWork, runningText, run, failedText, outcome, onClose } = props;
  const { reloadJournal } = useJournal();
  const [state, setState] = useState<'ready' | 'importing' | { failure: string } | { result: Result }>('ready');
  const importing = state === 'importing';

  const start = async () => {
    setState('importing');
    try {
      setState({ result: await run() });
    } catch (error) {
      setState({ failure: keepingProblem(error) ?? failedText });
    }
    // What came before a failure is there.
    reloadJournal();
  };
  const origin = (
    <p className={styles.source} title={path}>
      {source}
    </p>
  );

  if (typeof state === 'object' && 'result' in state) {
    return (
      <Dialog
        title={doneTitle}
        className={classNames(styles.dialog, styles.done)}
        onClose={onClose}
        answers={
          <Button kind="primary" onClick={onClose}>
            Done
          </Button>
        }
      >
        {origin}
        <ImportLines>{outcome(state.result)}</ImportLines>
      </Dialog>
    );
  }
  return (
    <Dialog
      title={title}
      className={styles.dialog}
      onClose={importing ? undefined : onClose}
      error={typeof state === 'object' ? state.failure : null}
      answers={
        <>
          <Button disabled={importing} onClick={onClose}>
            Cancel
          </Button>
          <Button kind="primary" busy={importing} disabled={!hasWork} onClick={start}>
            {importing ? runningText : 'Import'}
          </Button>
        </>
      }
    >
      {origin}
      {preview(importing)}
    </Dialog>
  );
}

/** The lines of a preview, the most important first. */
export function ImportLines({ children }: { children: ReactNode }) {
  return <ul className={styles.lines}>{children}</ul>;
}
