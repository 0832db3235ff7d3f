/*
 * Prints screenshots in the order given; an empty caption leaves out the line below the picture
 * and makes the alternative text "Screenshot".
 */
import { screenshotUrl } from '../../../../shared/settings/media';
import type { Screenshot } from '../../../../shared/trades/screenshots';

type ScreenshotListProps = { shots: readonly Screenshot[] };

export function ScreenshotList({ shots }: ScreenshotListProps) {
  return shots.map(({ id, fileName, caption }) => (
    <figure key={id}>
      <img src={screenshotUrl(fileName)} alt={caption || 'Screenshot'} />
      {caption && <figcaption>{caption}</figcaption>}
    </figure>
  ));
}
