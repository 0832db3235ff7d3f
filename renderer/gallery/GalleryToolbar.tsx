/*
 * Draws the gallery's controls for searching, filtering and layout. Each value comes in as a prop
 * beside the callback that reports its change, and nothing is stored here, so the caller must pass
 * the new value back for a control to show it.
 */
import { Bookmark } from 'lucide-react';
import { Chip } from '../kit/choices/Chip';
import { Select } from '../kit/choices/Select';
import { SearchField } from '../kit/fields/SearchField';
import styles from './GalleryToolbar.module.css';
import { type ImageSize, PER_ROW, type PerRow } from './imageSizes';

type GalleryToolbarProps = {
  search: string;
  onSearch: (text: string) => void;
  bookmarkedOnly: boolean;
  onBookmarkedOnly: (only: boolean) => void;
  perRow: PerRow;
  onPerRow: (count: PerRow) => void;
  imageSize: ImageSize;
  onImageSize: (size: ImageSize) => void;
};

/**
 * The options need text values, so the counts become strings; as const keeps their literal type
 * instead of widening it to string.
 */
const COUNTS = PER_ROW.map((count) => ({ value: `${count}` as const, label: `${count}` }));
/**
 * Typed by ImageSize, so the chosen value can go to onImageSize without a conversion.
 */
const SIZES: readonly { value: ImageSize; label: string }[] = [
  { value: 'small', label: 'Small' },
  { value: 'medium', label: 'Medium' },
  { value: 'large', label: 'Large' },
];

export function GalleryToolbar(props: GalleryToolbarProps) {
  const { search, onSearch, bookmarkedOnly, onBookmarkedOnly, perRow, onPerRow, imageSize, onImageSize } = props;
  // The chosen count is matched against PER_ROW instead of being parsed, which yields a PerRow
  // without a cast. A text that matches none reports the current count again.
  return (
    <div role="toolbar" aria-label="Gallery" className={styles.toolbar}>
      <SearchField
        label="Search notes"
        placeholder="Search notes…"
        value={search}
        onChange={onSearch}
        className={styles.search}
      />
      <Chip pressed={bookmarkedOnly} onClick={() => onBookmarkedOnly(!bookmarkedOnly)}>
        <Bookmark aria-hidden fill={bookmarkedOnly ? 'currentColor' : 'none'} />
        Bookmarked
      </Chip>
      <span className={styles.choice}>
        Per row
        <Select
          label="Per row"
          options={COUNTS}
          value={`${perRow}`}
          onChange={(text) => onPerRow(PER_ROW.find((count) => `${count}` === text) ?? perRow)}
        />
      </span>
      <span className={styles.choice}>
        Image size
        <Select label="Image size" options={SIZES} value={imageSize} onChange={onImageSize} />
      </span>
    </div>
  );
}
