/*
 * Holds the choices for pictures in a row and for their height, each with a guard that narrows an
 * unknown value to one of them.
 */
import { isOneOf } from '../../shared/values/checks';

/**
 * `PerRow` and `isPerRow` both derive from this list, so a number added here is accepted by both.
 */
export const PER_ROW = [2, 3, 4, 5, 6] as const;
export type PerRow = (typeof PER_ROW)[number];

/**
 * The comparison is strict: 3 passes, the text "3" does not.
 */
export function isPerRow(value: unknown): value is PerRow {
  return PER_ROW.some((count) => count === value);
}

export type ImageSize = 'small' | 'medium' | 'large';

/** The pictures' heights in pixels. */
export const IMAGE_SIZES: Record<ImageSize, number> = { small: 160, medium: 240, large: 320 };

/**
 * The names are written out once more here, so a new size has to be added to this list as well as
 * to the type.
 */
export function isImageSize(value: unknown): value is ImageSize {
  return isOneOf(value, ['small', 'medium', 'large']);
}
