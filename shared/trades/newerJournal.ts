/** Why the trades can't be read once a newer release has changed the journal; the page advises the trader by it. */
export const NEWER_JOURNAL = 'A newer Kestrune has used this journal';
