/*
 * An input for a screenshot's caption. useAutosavedText holds the text and its saving status;
 * typing goes to change, and leaving the field calls flush.
 */
import { MAX_CAPTION_LENGTH, type Screenshot } from '../../../shared/trades/screenshots';
import { useAutosavedText } from '../../kit/fields/useAutosavedText';

type CaptionInputProps = { shot: Screenshot; onSave: (caption: string) => Promise<void> };

export function CaptionInput({ shot, onSave }: CaptionInputProps) {
  // The id in the key keeps the captions of different screenshots apart.
  const { text, status, change, flush } = useAutosavedText({
    textKey: `screenshot ${shot.id} caption`,
    stored: shot.caption,
    save: onSave,
  });
  // A failure takes over the tooltip, which otherwise repeats the text in case the input is too
  // narrow for it.
  const failed = status === 'failed';
  return (
    <input
      type="text"
      aria-label="Screenshot caption"
      placeholder="Note for this screenshot"
      title={failed ? "Couldn't save. Click outside the box to try again." : text || undefined}
      aria-invalid={failed || undefined}
      maxLength={MAX_CAPTION_LENGTH}
      value={text}
      onChange={(event) => change(event.target.value)}
      onBlur={flush}
    />
  );
}
