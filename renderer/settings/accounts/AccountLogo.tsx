/*
 * Shows an account's logo on a button that opens a file picker, and saves or removes the picture.
 * A chosen file is made into a square PNG, checked by isLogo and then saved; the logos that come
 * back go to the parent, which hands the new one down as a prop. A step that fails leaves the
 * shown logo as it was and puts a message under it.
 */
import { ImagePlus, X } from 'lucide-react';
import { type ChangeEvent, useRef, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { type AccountLogos, isLogo } from '../../../shared/accounts/accountLogos';
import { squareImage } from '../profile/squareImage';
import styles from './AccountLogo.module.css';

type AccountLogoProps = {
  account: string;
  displayName: string;
  logo: string | undefined;
  onLogos: (logos: AccountLogos) => void;
};

const SIZE = 128;
/**
 * Only narrows what the picker offers; a file that turns out unreadable is still caught in choose.
 */
const PICTURES = 'image/png,image/jpeg,image/webp,image/gif,image/bmp,image/svg+xml';

/** An account's picture, which only the daily P&L card shows. */
export function AccountLogo({ account, displayName, logo, onLogos }: AccountLogoProps) {
  const [problem, setProblem] = useState<string | null>(null);
  const picker = useRef<HTMLInputElement>(null);

  // Null removes the logo. An earlier message goes only once a save has succeeded.
  const save = async (picture: string | null) => {
    try {
      onLogos(await kestrune.setAccountLogo(account, picture));
      setProblem(null);
    } catch {
      setProblem("Couldn't save that logo.");
    }
  };
  const choose = async ({ target }: ChangeEvent<HTMLInputElement>) => {
    // The file is taken out before the field is emptied, since emptying it also clears its list of
    // files.
    const file = target.files?.[0];
    // So that the same file can be chosen again.
    target.value = '';
    if (file === undefined) return;
    // A failure to read becomes null here, which keeps its message apart from the one for a
    // picture that isLogo turns down.
    const picture = await squareImage(file, SIZE, 'image/png').catch(() => null);
    if (picture === null) setProblem("Couldn't read that picture.");
    else if (isLogo(picture)) await save(picture);
    else setProblem('That picture is too large.');
  };

  const verb = logo === undefined ? 'Add' : 'Change';
  return (
    <>
      <span className={styles.holder}>
        <button
          type="button"
          className={styles.logo}
          aria-label={`${verb} logo of ${displayName}`}
          title={`${verb} the logo of ${displayName} (only shown on the Daily P&L PDF)`}
          onClick={() => picker.current?.click()}
        >
          {logo === undefined ? <ImagePlus aria-hidden /> : <img src={logo} alt="" draggable={false} />}
        </button>
        {logo !== undefined && (
          <button
            type="button"
            className={styles.remove}
            aria-label={`Remove logo of ${displayName}`}
            title="Remove the logo"
            onClick={() => save(null)}
          >
            <X aria-hidden />
          </button>
        )}
        <input
          ref={picker}
          type="file"
          accept={PICTURES}
          hidden
          aria-label={`Logo file of ${displayName}`}
          onChange={choose}
        />
      </span>
      {problem && (
        <p role="alert" className={`error small ${styles.problem}`}>
          {problem}
        </p>
      )}
    </>
  );
}
