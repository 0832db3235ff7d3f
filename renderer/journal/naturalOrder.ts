/** Names as a reader orders them: Acct2 comes before Acct10. */
export const naturalOrder = new Intl.Collator(undefined, { numeric: true });
