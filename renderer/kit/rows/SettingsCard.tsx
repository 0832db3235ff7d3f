import type { ReactNode } from 'react';
import styles from './SettingsCard.module.css';

type SettingsCardProps = {
  title: string;
  /** For a card whose one row says it all: the title is only read out. */
  hidesTitle?: boolean;
  /** Actions at the right end of the title's line. */
  actions?: ReactNode;
  children: ReactNode;
};

/** A card of settings rows under its title. The finder lights the card by its title. */
export function SettingsCard({ title, hidesTitle = false, actions, children }: SettingsCardProps) {
  return (
    <section className={`card ${styles.card}`} aria-label={title}>
      {!hidesTitle && (
        <header>
          <h2 data-card-title>{title}</h2>
          {actions}
        </header>
      )}
      {children}
    </section>
  );
}
