/*
 * Edits the stored profile that useProfile hands out. The name is saved by its field, while a
 * picture goes from the hidden file input through squareImage and is kept as a data URL. Each
 * change is written as a function of the current profile and replaces one field, so the other is
 * kept. A picture that can't be read leaves the profile as it was and shows a message under the
 * rows.
 */
import { ImagePlus } from 'lucide-react';
import { type ChangeEvent, useRef, useState } from 'react';
import { Button } from '../../kit/buttons/Button';
import { SavedField } from '../../kit/fields/SavedField';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { ProfileAvatar } from './ProfileAvatar';
import styles from './ProfileCard.module.css';
import { initialsOf, MAX_PROFILE_NAME, useProfile } from './profile';
import { squareImage } from './squareImage';

/** The trader's name and picture, as the page menu shows them. */
export function ProfileCard() {
  const [profile, setProfile] = useProfile();
  const [problem, setProblem] = useState<string | null>(null);
  // The file input is hidden, and the visible button opens it by clicking it through this ref.
  const picker = useRef<HTMLInputElement>(null);

  const choose = async ({ target }: ChangeEvent<HTMLInputElement>) => {
    // The file has to be taken first, because clearing the input's value empties its list of
    // files.
    const file = target.files?.[0];
    // So that the same file can be chosen again.
    target.value = '';
    // Without a file, the picture and any message already shown stay as they are.
    if (file === undefined) return;
    setProblem(null);
    try {
      const image = await squareImage(file);
      // Reading the picture takes a while. Building on the profile as it is now keeps a name that
      // was saved in the meantime.
      setProfile((now) => ({ ...now, image }));
    } catch {
      // Reached for a file of another type, one that can't be read or decoded, and one without a
      // size.
      setProblem("That file couldn't be read as a picture.");
    }
  };

  // The name is trimmed and then cut to MAX_PROFILE_NAME, the same limit that isProfile puts on a
  // stored one. The picture's help falls back to "a person icon" when there are no initials, which
  // matches what ProfileAvatar draws.
  return (
    <SettingsCard title="Profile">
      <SettingRow label="Name" help="Shown in the page menu. Its initials stand in for a picture.">
        <SavedField
          aria-label="Name"
          placeholder="Your name"
          className={styles.name}
          maxLength={MAX_PROFILE_NAME}
          stored={profile.name}
          write={String}
          read={(text) => text.trim().slice(0, MAX_PROFILE_NAME)}
          onSave={(name) => setProfile((now) => ({ ...now, name }))}
          whole
        />
      </SettingRow>
      <SettingRow
        label="Picture"
        help={
          profile.image === null
            ? `None: the menu shows ${initialsOf(profile.name) || 'a person icon'}.`
            : 'Shown in the page menu.'
        }
        more="Any picture file; it's cropped to a square from its middle."
      >
        <ProfileAvatar profile={profile} size={44} />
        <Button icon={ImagePlus} onClick={() => picker.current?.click()}>
          {profile.image === null ? 'Choose…' : 'Change…'}
        </Button>
        {profile.image !== null && (
          <Button onClick={() => setProfile((now) => ({ ...now, image: null }))}>Remove</Button>
        )}
        <input ref={picker} type="file" accept="image/*" hidden aria-label="Picture file" onChange={choose} />
      </SettingRow>
      {problem && (
        <p role="alert" className={`error ${styles.problem}`}>
          {problem}
        </p>
      )}
    </SettingsCard>
  );
}
