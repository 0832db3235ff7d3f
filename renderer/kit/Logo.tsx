import styles from './Logo.module.css';

/** The product's mark, in the colours of the page around it. */
export function Logo() {
  return (
    <svg className={styles.logo} viewBox="0 0 20 20" aria-hidden="true">
      <path d="M4.5 3v14M10.3 10l5.2 6.6" />
      <path className={styles.wing} d="m7 12.4 8.5-9" />
    </svg>
  );
}
