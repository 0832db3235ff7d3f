import type { PageProps } from '../journal/pageProps';

/** What the settings page hands to every card. */
export type SectionProps = Pick<PageProps, 'allTrades'>;
