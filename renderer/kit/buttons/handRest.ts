/** Who is at work with the mouse presses the next thing sooner than this, in milliseconds. */
export const HAND_REST = 1000;
