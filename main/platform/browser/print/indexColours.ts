import { sumOf } from '../../../../shared/stats/average';

export type IndexedPicture = {
  /** Red, green and blue of each colour. */
  colours: Uint8Array;
  /** The colour of each pixel, by its place among them. */
  pixels: Uint8Array;
};

type Shade = {
  red: number;
  green: number;
  blue: number;
  /** Pixels that have it. */
  count: number;
  /** The colour next to it among the chosen, and how far off that is. */
  place: number;
  distance: number;
};

const MOST_COLOURS = 256;

/** A step in the last two bits of a colour can't be seen. */
const SEEN_BITS = 0xfc;

/**
 * What all pixels of a shade may be off together, for each pixel of the picture. So a background keeps its colour
 * exactly, and the few pixels at the edge of a letter nearly.
 */
const UNSEEN = 0.01;
const FEWEST = 100;

/** What a pixel may be off on average: in a chart less than one step of each colour, in a photograph several. */
const MOST_OFF = 10;

/**
 * Draws a picture, given as red, green and blue of each pixel, in so few colours that a byte tells them apart and nobody
 * sees the difference. Null for one that needs more, such as a photograph.
 */
export function indexColours(bytes: Uint8Array): IndexedPicture | null {
  const shades = new Map<number, Shade>();
  eachRun(bytes, shades, (shade, from, to) => {
    shade.count += to - from;
  });
  const pixels = new Uint8Array(bytes.length / 3);
  const colours = chooseColours([...shades.values()], pixels.length * UNSEEN);
  const off = sumOf([...shades.values()].map(({ distance, count }) => distance * count));
  if (off > pixels.length * MOST_OFF) return null;
  eachRun(bytes, shades, ({ place }, from, to) => {
    for (let pixel = from; pixel < to; pixel += 1) pixels[pixel] = place;
  });
  return { colours, pixels };
}

/** Visits the pixels by runs of the same colour: in a chart most are like the one before them. */
function eachRun(
  bytes: Uint8Array,
  shades: Map<number, Shade>,
  visit: (shade: Shade, from: number, to: number) => void,
): void {
  let from = 0;
  for (let at = 0; at < bytes.length; ) {
    const red = bytes[at] ?? 0;
    const green = bytes[at + 1] ?? 0;
    const blue = bytes[at + 2] ?? 0;
    const start = at;
    do at += 3;
    while (bytes[at] === red && bytes[at + 1] === green && bytes[at + 2] === blue);
    const key = ((red & SEEN_BITS) << 16) | ((green & SEEN_BITS) << 8) | (blue & SEEN_BITS);
    let shade = shades.get(key);
    if (shade === undefined) {
      shade = { red, green, blue, count: 0, place: 0, distance: Number.POSITIVE_INFINITY };
      shades.set(key, shade);
    }
    const to = from + (at - start) / 3;
    visit(shade, from, to);
    from = to;
  }
}

/** The next colour is always the shade that is missed most, until none is or a byte can tell no more. */
function chooseColours(shades: readonly Shade[], unseen: number): Uint8Array {
  const colours: number[] = [];
  let next = shades.toSorted((a, b) => b.count - a.count)[0];
  for (let place = 0; next !== undefined && place < MOST_COLOURS; place += 1) {
    const { red, green, blue } = next;
    colours.push(red, green, blue);
    next = undefined;
    let most = unseen;
    for (const shade of shades) {
      const distance = (shade.red - red) ** 2 + (shade.green - green) ** 2 + (shade.blue - blue) ** 2;
      if (distance < shade.distance) {
        shade.distance = distance;
        shade.place = place;
      }
      const missed = shade.distance * (shade.count + FEWEST);
      if (missed > most) {
        most = missed;
        next = shade;
      }
    }
  }
  return Uint8Array.from(colours);
}
