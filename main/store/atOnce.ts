import type { Journal } from './database';

/** Writes now or fails: while another program has the journal locked, waiting would keep the window from working. */
export function atOnce(journal: Journal, write: () => void): void {
  const patience = journal.pragma('busy_timeout', { simple: true });
  journal.pragma('busy_timeout = 0');
  try {
    write();
  } finally {
    journal.pragma(`busy_timeout = ${patience}`);
  }
}
