/** Letters of 5 x 7 dots: a byte for each column, its lowest bit on top. Only what charts are labelled with. */
const GLYPHS: Record<string, string> = {
  0: '3e5149453e',
  1: '00427f4000',
  2: '4261514946',
  3: '2141454b31',
  4: '1814127f10',
  5: '2745454539',
  6: '3c4a494930',
  7: '0171090503',
  8: '3649494936',
  9: '064949291e',
  '.': '0060600000',
  ':': '0036360000',
  C: '3e41414122',
  E: '7f49494941',
  G: '3e4149497a',
  H: '7f0808087f',
  I: '00417f4100',
  M: '7f020c027f',
  N: '7f0408107f',
  Q: '3e4151215e',
  S: '4649494931',
  U: '3f4040403f',
  Z: '6151494543',
};

/** The columns of each letter; unknown ones stay blank. */
export function glyphs(text: string): number[][] {
  return [...text].map((letter) => [...Buffer.from(GLYPHS[letter] ?? '', 'hex')]);
}
