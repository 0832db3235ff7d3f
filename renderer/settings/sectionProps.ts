import type { PageProps } from '../journal/pageProps';

/** What every card of the settings page gets; a card names those it uses. */
export type SectionProps = PageProps & {
  /** After a change that the whole window depends on: the journal is loaded again. */
  onJournalChanged: () => void;
};
