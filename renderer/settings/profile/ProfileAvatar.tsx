/*
 * Draws a profile as its picture, else as the initials of its name, else as a person icon when the
 * name gives none.
 */
import { User } from 'lucide-react';
import styles from './ProfileAvatar.module.css';
import { initialsOf, type Profile } from './profile';

type ProfileAvatarProps = { profile: Profile; size?: number };

export function ProfileAvatar({ profile, size = 24 }: ProfileAvatarProps) {
  const box = { width: size, height: size };
  if (profile.image !== null) {
    return <img className={styles.avatar} src={profile.image} alt="" draggable={false} style={box} />;
  }
  const initials = initialsOf(profile.name);
  // Letters and icon grow with the box: at size 44 the letters are about 18 pixels and the icon
  // about 26.
  return (
    <span className={styles.avatar} style={{ ...box, fontSize: size * 0.42 }} aria-hidden="true">
      {initials === '' ? <User size={size * 0.58} /> : initials}
    </span>
  );
}
