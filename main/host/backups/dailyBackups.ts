import { isSafetyCopy } from '../../../shared/settings/backup';
import { DAY_MS } from '../../../shared/time/days';
import { exists } from '../../platform/exists';
import { getBackupSettings } from '../../store/settings';
import { backUp } from './backUp';
import { giveName, hasItsName, type StoredBackup } from './backupFolder';
import { tryBackup } from './backupProblem';
import { inBackupTurn } from './backupTurn';
import { isUntried } from './keptJournal';
import { knownAmong } from './knownBackups';
import { backupRoot, type JournalPlace, ownBackups } from './ownBackups';
import { removeOldBackups } from './removeOldBackups';

const CHECK_EVERY_MS = 60 * 60 * 1000;
/** When the PC wakes up, or has just been started, some drives are there only after a moment. */
const DRIVES_READY_MS = 30 * 1000;

/** Backs up once a day while the program runs, and names what couldn't be named before; answers what stops it. */
export function startDailyBackups(place: JournalPlace): () => void {
  /** Whether the backup folder was there then tells whether a drive has come or gone since. */
  let failure: { at: number; wasThere: boolean } | null = null;

  async function check(): Promise<void> {
    // It would push out the last one that the release before can read.
    if (isUntried(place.journal)) return;
    const backupFolder = backupRoot(place);
    const own = await tryBackup(() => ownBackups(place.journal, backupFolder));
    if (!own.ok) return;
    if (await nameHeld(own.value)) await removeOldBackups(place.journal, backupFolder);

    const now = Date.now();
    if (!getBackupSettings(place.journal).autoDaily) return;
    // Asked before the try: a drive that drops out in the middle, time and again, would get an unfinished copy each hour.
    const isThere = await exists(backupFolder);
    if (failure && Math.abs(now - failure.at) < DAY_MS && failure.wasThere === isThere) return;
    if (!isDailyBackupDue(knownAmong(place.journal, own.value), now)) return;
    failure = (await tryBackup(() => backUp(place, 'daily'))).ok ? null : { at: now, wasThere: isThere };
  }

  const checkSoon = () => setTimeout(() => void inBackupTurn(check), DRIVES_READY_MS);
  let next = checkSoon();
  const hourly = setInterval(() => {
    next = checkSoon();
  }, CHECK_EVERY_MS);
  return () => {
    clearTimeout(next);
    clearInterval(hourly);
  };
}

/** Names the backups whose folders were held until now; answers whether there were any. */
async function nameHeld(backups: readonly StoredBackup[]): Promise<boolean> {
  let hasNamed = false;
  for (const backup of backups) {
    if (!hasItsName(backup) && hasItsName(await giveName(backup, 0))) hasNamed = true;
  }
  return hasNamed;
}

/** A backup made by hand counts too; a safety copy doesn't. */
export function isDailyBackupDue(backups: readonly Pick<StoredBackup, 'kind' | 'createdAt'>[], now: number): boolean {
  const moments = backups
    .filter(({ kind }) => !isSafetyCopy(kind))
    .map(({ createdAt }) => Date.parse(createdAt))
    // One from the future was made while the clock was wrong.
    .filter((moment) => moment <= now);
  return moments.length === 0 || now - Math.max(...moments) >= DAY_MS;
}
