import type { Rectangle, WindowPlacement } from './host';

type Size = WindowPlacement['size'];
export type WindowPlace = Pick<WindowPlacement, 'position' | 'size'>;

/** Windows counts so many invisible pixels to a window at its left, right and lower edge, whatever the scale. */
export const INVISIBLE_EDGE = 8;

/** Whether a window has its place within an area; its minimum size holds in a smaller one, too. */
export function hasRoom(area: Size, size: Size, minimum: Size): boolean {
  return (
    size.width <= Math.max(area.width + 2 * INVISIBLE_EDGE, minimum.width) &&
    size.height <= Math.max(area.height + 2 * INVISIBLE_EDGE, minimum.height)
  );
}

/** Where a window of that size stands in the middle of a display, or a smaller one where that has less room. */
export function inMiddle(area: Rectangle, size: Size): WindowPlace {
  const width = Math.min(size.width, area.width);
  const height = Math.min(size.height, area.height);
  const position = {
    x: area.x + Math.floor((area.width - width) / 2),
    y: area.y + Math.floor((area.height - height) / 2),
  };
  return { position, size: { width, height } };
}

/**
 * A window that has become too small, with its minimum size. What it grows beyond the right or lower edge of its
 * display, such as the close button, it moves back, but never beyond the left or upper one.
 */
export function grownTo(minimum: Size, window: Rectangle, area: Rectangle): Rectangle {
  const [x, width] = grownSide(minimum.width, [window.x, window.width], [area.x, area.width]);
  const [y, height] = grownSide(minimum.height, [window.y, window.height], [area.y, area.height]);
  return { x, y, width, height };
}

/** Start and length of a side. */
type Side = [start: number, length: number];

function grownSide(minimum: number, [start, length]: Side, [areaStart, areaLength]: Side): Side {
  const grown = Math.max(length, minimum);
  // A window may stand beyond the edge already.
  const end = Math.max(start + length, areaStart + areaLength);
  return [Math.min(start, Math.max(end - grown, areaStart)), grown];
}

/** How many pixels two rectangles share, the shorter way; none when it isn't above 0. */
export function overlap(one: Rectangle, other: Rectangle): number {
  const width = Math.min(one.x + one.width, other.x + other.width) - Math.max(one.x, other.x);
  const height = Math.min(one.y + one.height, other.y + other.height) - Math.max(one.y, other.y);
  return Math.min(width, height);
}

/** On a scaled display, each side of a window is up to so many pixels beside what it was given. */
const ROUNDED_BY = 2;

/** Where a window stands, less what was rounded since it was last seen: that would add up from start to start. */
export function withoutRounding({ x, y, width, height }: Rectangle, { position, size }: WindowPlace): WindowPlace {
  const side = (now: number, last = now) => (Math.abs(now - last) <= ROUNDED_BY ? last : now);
  return {
    position: { x: side(x, position?.x), y: side(y, position?.y) },
    size: { width: side(width, size.width), height: side(height, size.height) },
  };
}
