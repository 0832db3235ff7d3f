import type { BoxSize } from './gridBox';

/** What the grid has to know of one box of a page. */
export type GridPane = {
  /** Names it on its toggle and for screen readers. */
  title: string;
  minSize: BoxSize;
  /**
   * `content`: never shorter than what it holds; `exact`: always as high as that. Otherwise the trader's own height
   * holds. A box with a table is as wide as the table where its neighbours leave it the room, whatever stands here.
   */
  height?: 'content' | 'exact';
  /** Has no toggle. */
  alwaysShown?: boolean;
  /**
   * For content that fills its box and shrinks with it: the pixels at which it stands at full size. Its body carries
   * the share, from 0.5 to 1, as `--cal-scale`. It isn't measured.
   */
  fullSize?: { width: number; height: number };
  /** Attributes of the box by which other parts of the program find it. */
  marks?: Record<`data-${string}`, string>;
};
