/*
 * Lists the session times, each with an Edit link, and opens a dialog for the one being edited.
 * The row remembers only that session's place in the list. The times belong to the parent, which
 * gets a save as a function that swaps the session at that place, and which also does the reset.
 */
import { useState } from 'react';
import { DAY, type SessionTime, usualTimesOf } from '../../../shared/time/sessionTimes';
import { platformZoneOf, type TradingDaySettings } from '../../../shared/time/tradingDay';
import { PC_ZONE } from '../../../shared/time/zoneTime';
import { clock } from '../../../shared/values/format';
import { SessionTimeDialog } from '../../journal/sessionTimes/SessionTimeDialog';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { SettingRow } from '../../kit/rows/SettingRow';
import styles from './SessionTimesRow.module.css';

type SessionTimesRowProps = {
  sessions: SessionTime[];
  /** On whose clock trades are recorded. */
  day: TradingDaySettings;
  /**
   * Takes a function from the current list to the next one, so a save works on the list it is
   * given and not on the one last drawn.
   */
  change: (edit: (now: SessionTime[]) => SessionTime[]) => void;
  onReset: () => void;
};

export function SessionTimesRow({ sessions, day, change, onReset }: SessionTimesRowProps) {
  // The place in sessions of the one being edited, or null while no dialog is open.
  const [editedAt, setEditedAt] = useState<number | null>(null);

  // With null this reads index -1, which gives undefined, so no dialog is drawn. The ?? matters
  // for the first session: || would turn place 0 into -1.
  const edited = sessions[editedAt ?? -1];
  // An end may reach DAY or go past it, so it is shown modulo DAY: an end of exactly DAY becomes
  // 0, midnight.
  return (
    <SettingRow
      tall
      label="Session times"
      help="Asia, London and New York, in your platform's time (your PC's time zone by default)."
      more="The Dashboard's Sessions table groups trades by when they were entered. The defaults are the usual New York sessions moved to your time zone, and trades are sorted into them by New York time. Once you change a session, all of them keep to your platform's time until you reset them."
    >
      <div className={styles.sessions}>
        <ul>
          {sessions.map(({ label, from, to }, place) => (
            <li key={`${label} ${from}`}>
              <span>{label}</span>
              <span className="number">
                {clock(from)} – {clock(to % DAY)}
              </span>
              <LinkButton aria-label={`Edit ${label}`} onClick={() => setEditedAt(place)}>
                Edit
              </LinkButton>
            </li>
          ))}
        </ul>
        <LinkButton onClick={onReset}>Reset to the usual sessions</LinkButton>
      </div>
      {edited && (
        <SessionTimeDialog
          session={edited}
          fallback={usualTimesOf(edited, Date.now(), platformZoneOf(day, PC_ZONE))}
          others={sessions.filter((other) => other !== edited)}
          onSave={(next) => {
            setEditedAt(null);
            // editedAt is still this render's place, although the state was cleared just above.
            change((now) => now.map((session, place) => (place === editedAt ? next : session)));
          }}
          onClose={() => setEditedAt(null)}
        />
      )}
    </SettingRow>
  );
}
