import styles from './FolderPath.module.css';

/** A folder above the words that tell of it. */
export function FolderPath({ children }: { children: string }) {
  return (
    <span className={styles.path} title={children}>
      {children}
    </span>
  );
}
