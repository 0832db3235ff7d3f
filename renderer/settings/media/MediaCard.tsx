/*
 * Shows the screenshots folder with its counts, and lets the trader move it, open it or remove
 * files that nothing uses. Moving and removing both pass through run, which marks the shared work
 * as begun, waits a turn, does the work and clears the mark. Their answers carry a new media
 * state, which replaces the one shown, and a message that appears at the foot of the card. The
 * busy flag derived from that work also makes the media state load again when it changes.
 */
import { FolderOpen } from 'lucide-react';
import { kestrune } from '../../../bridge/client';
import type { MediaFolderResult, MediaState } from '../../../shared/settings/media';
import { formatFileSize, plural } from '../../../shared/values/format';
import { nextTurn } from '../../kit/background/nextTurn';
import { useLoaded } from '../../kit/background/useLoaded';
import { Button } from '../../kit/buttons/Button';
import { IconButton } from '../../kit/buttons/IconButton';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { SettingHelp } from '../../kit/rows/SettingHelp';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { CardMessage } from '../rows/CardLine';
import { FolderPath } from '../rows/FolderPath';
import { longWork, useLongWork } from '../rows/longWork';
import { WhenLoaded } from '../rows/WhenLoaded';
import { type MediaMessage, moveMessage } from './moveMessage';
import { UnattachedFiles } from './UnattachedFiles';

/**
 * Kept outside the component, so that running work and its message aren't tied to one mounting of
 * the card. The work is just true or null: it tells that something runs, not how far it is.
 */
const mediaWork = longWork<true, MediaMessage>();

/** Where the journal keeps its own copies of screenshots. */
export function MediaCard() {
  const { work, message } = useLongWork(mediaWork);
  const busy = work !== null;
  // The end of work that was begun before the card was left counts too.
  const media = useLoaded(kestrune.getMediaState, [busy]);

  // Clears the old message at the start, so that it can't be taken for the outcome of the new
  // work. The finally frees the buttons even when the work throws.
  const run = async (work: () => Promise<void>) => {
    mediaWork.show({ work: true, message: null });
    try {
      await nextTurn();
      await work();
    } finally {
      mediaWork.show({ work: null });
    }
  };
  // Takes the request as a function, so that it is sent only after the work is marked as begun.
  // The default folder and a picked one share this path and differ only in the request.
  const move = (ask: () => Promise<MediaFolderResult | null>) =>
    run(async () => {
      const result = await ask();
      // A null answer brings neither a state nor a message, and the card goes on showing the
      // folder it had.
      if (result === null) return;
      if (result.ok) media.setValue(result.state);
      // A state that never loaded counts as found, so moveMessage won't report an old folder as
      // gone when the card never showed it so.
      mediaWork.show({ message: moveMessage(result, media.value?.found ?? true) });
    });
  const removeUnattached = () =>
    run(async () => {
      const { files, bytes, state } = await kestrune.removeUnattachedScreenshots();
      // The new counts come with the answer, so the card needn't wait for another getMediaState to
      // show them.
      media.setValue(state);
      const text = `Removed ${plural(files, 'file')} (${formatFileSize(bytes)}).`;
      mediaWork.show({ message: { text, failed: false } });
    });

  // Nothing is drawn until the first answer is in. A failed load still draws the card, and
  // WhenLoaded deals with it there.
  if (media.value === null && !media.failed) return null;
  return (
    <SettingsCard title="Screenshots">
      <WhenLoaded record={media}>
        {(state) => (
          <>
            <SettingRow
              label="Screenshots folder"
              help={<FolderHelp media={state} />}
              below={state.found && state.missing > 0 && <MissingHelp missing={state.missing} />}
            >
              {!state.isDefault && (
                <LinkButton busy={busy} onClick={() => move(kestrune.useDefaultMediaFolder)}>
                  Use default
                </LinkButton>
              )}
              <Button
                busy={busy}
                title="Moves every screenshot to a Kestrune screenshots folder in the place you pick. A backup is made first."
                onClick={() => move(kestrune.chooseMediaFolder)}
              >
                {busy ? 'Moving…' : 'Move…'}
              </Button>
              <IconButton
                icon={FolderOpen}
                label="Open the screenshots folder"
                title="Open in File Explorer"
                disabled={!state.found}
                onClick={() => kestrune.openMediaFolder()}
              />
            </SettingRow>
            <UnattachedFiles media={state} busy={busy} onRemove={removeUnattached} />
          </>
        )}
      </WhenLoaded>
      {message && <CardMessage failed={message.failed}>{message.text}</CardMessage>}
    </SettingsCard>
  );
}

/**
 * Shown only while the folder itself is found. When the folder is gone, FolderHelp says so
 * instead, and the two errors don't appear together.
 */
function MissingHelp({ missing }: { missing: number }) {
  return (
    <SettingHelp className="error">
      {plural(missing, 'screenshot is', 'screenshots are')} missing here. If another folder still has them, “Move…” to
      its place. Otherwise copy them from the “screenshots” folder of a backup into this one.
    </SettingHelp>
  );
}

/**
 * The counts are told only for a folder that is found. Otherwise the error takes their place, and
 * the card disables the button that opens the folder.
 */
function FolderHelp({ media: { folder, found, files, bytes } }: { media: MediaState }) {
  return (
    <>
      <FolderPath>{folder}</FolderPath>
      {found ? (
        `${plural(files, 'screenshot')}, ${formatFileSize(bytes)}. Kestrune keeps its own copies here; your original images are never touched.`
      ) : (
        <span className="error">
          This folder can't be found. Is its drive connected? Screenshots won't show until it is.
        </span>
      )}
    </>
  );
}
