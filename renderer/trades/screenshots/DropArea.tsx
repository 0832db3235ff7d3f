import { Image } from 'lucide-react';
import { type DragEvent, useState } from 'react';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { classNames } from '../../kit/styles/classNames';
import styles from './DropArea.module.css';

type DropAreaProps = { adding: boolean; onDrop: (files: readonly File[]) => void; onBrowse: () => void };

/** Takes image files that are dropped on it, and says how else to add them. */
export function DropArea({ adding, onDrop, onBrowse }: DropAreaProps) {
  const [isOver, setIsOver] = useState(false);
  const takeFiles = (event: DragEvent) => {
    if (!event.dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = 'copy';
    setIsOver(true);
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: by keyboard, images are pasted or browsed for
    <div
      className={classNames(styles.area, isOver && styles.over)}
      // Files that are let go as soon as they came in were never dragged over it.
      onDragEnter={takeFiles}
      onDragOver={takeFiles}
      onDragLeave={(event) => {
        if (!isInside(event)) setIsOver(false);
      }}
      onDrop={(event) => {
        event.preventDefault();
        setIsOver(false);
        onDrop([...event.dataTransfer.files]);
      }}
    >
      <Image aria-hidden />
      {adding ? (
        'Adding…'
      ) : (
        <span>
          Drop images here, paste with Ctrl+V, or <LinkButton onClick={onBrowse}>browse</LinkButton>
        </span>
      )}
    </div>
  );
}

/** Whether what is dragged only went on to something within the area. */
function isInside({ currentTarget, relatedTarget }: DragEvent): boolean {
  return relatedTarget instanceof Node && currentTarget.contains(relatedTarget);
}
