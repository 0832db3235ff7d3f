/*
 * Draws the menu button that leads to the profile, with the name beside the picture unless the
 * menu is collapsed.
 */
import { ProfileAvatar } from '../../settings/profile/ProfileAvatar';
import type { Profile } from '../../settings/profile/profile';
import styles from './ProfileButton.module.css';

type ProfileButtonProps = { profile: Profile; collapsed: boolean; className?: string; onOpen: () => void };

export function ProfileButton({ profile, collapsed, className = '', onOpen }: ProfileButtonProps) {
  // A name of blanks alone trims to an empty text, which is falsy, so `||` falls back where `??`
  // would not.
  const name = profile.name.trim() || 'Your profile';
  const title = `${name}: change your name and picture`;
  return (
    <button
      type="button"
      className={`${styles.profile} ${className}`}
      title={title}
      aria-label={title}
      onClick={onOpen}
    >
      <ProfileAvatar profile={profile} />
      {!collapsed && <span className={styles.name}>{name}</span>}
    </button>
  );
}
