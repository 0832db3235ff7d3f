/** In place of figures in R when none of the trades has one. */
export const NO_RISK =
  'In R a trade has a result once it has a risk: a stop, or a default risk (Settings → Trading → Risk).';
