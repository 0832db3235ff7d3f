type Point = { x: number; y: number };

/** A shaking hand moves the pointer by so many pixels between pressing and letting go. */
const SHAKE = 8;

/** Whether a hand that let go there only pressed, and dragged nothing. */
export function isStill(from: Point, to: Point): boolean {
  return Math.hypot(to.x - from.x, to.y - from.y) <= SHAKE;
}
