import type { ReactNode } from 'react';
import styles from './SettingsCard.module.css';

type SettingsCardProps = { title: string; children: ReactNode };

/** A card of settings rows under its title. The finder lights the card by its title. */
export function SettingsCard({ title, children }: SettingsCardProps) {
  return (
    <section className={`card ${styles.card}`} aria-label={title}>
      <h2 data-card-title>{title}</h2>
      {children}
    </section>
  );
}
