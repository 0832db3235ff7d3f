import type { ReactNode } from 'react';
import type { Loaded } from '../../kit/background/useLoaded';
import { NotLoaded } from '../../kit/messages/NotLoaded';
import styles from './WhenLoaded.module.css';

type WhenLoadedProps<Value> = {
  record: Pick<Loaded<Value>, 'value' | 'failed' | 'reload'>;
  children: (value: Value) => ReactNode;
};

/** The rows of a settings record, or a way to ask again when it couldn't be read. */
export function WhenLoaded<Value>({ record, children }: WhenLoadedProps<Value>) {
  if (record.value !== null) return children(record.value);
  if (!record.failed) return null;
  return (
    <NotLoaded onRetry={record.reload} className={styles.failed}>
      These settings couldn't be loaded.
    </NotLoaded>
  );
}
