import { ImageOff } from 'lucide-react';
import { type ComponentProps, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { screenshotUrl } from '../../../shared/settings/media';
import { useLoaded } from '../../kit/background/useLoaded';
import styles from './ScreenshotImage.module.css';

type ScreenshotImageProps = Omit<ComponentProps<'img'>, 'src' | 'onError'> & { fileName: string; alt: string };

/** A screenshot, or in its place what to look for where: its file can be missing, empty or damaged. */
export function ScreenshotImage({ fileName, alt, ...image }: ScreenshotImageProps) {
  const [failed, setFailed] = useState<string | null>(null);
  if (failed === fileName) return <MissingImage fileName={fileName} alt={alt} />;
  return (
    <img
      {...image}
      alt={alt}
      src={screenshotUrl(fileName)}
      // Let go over a note, it would write its address there.
      draggable={false}
      onError={() => setFailed(fileName)}
    />
  );
}

function MissingImage({ fileName, alt }: { fileName: string; alt: string }) {
  const { value: folder } = useLoaded(kestrune.getScreenshotsFolder, []);
  const place = folder === null ? fileName : `${fileName} belongs in ${folder}`;
  return (
    <span role="img" aria-label={`${alt} (missing)`} title={`Missing or damaged: ${place}`} className={styles.missing}>
      <span className="small">
        <ImageOff />
        <span>This picture is missing or damaged.</span>
        <span className={styles.place}>{place}</span>
      </span>
    </span>
  );
}
