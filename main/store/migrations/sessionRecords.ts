/*
 * Rebuilds three tables by filling a copy, dropping the old table and giving the copy its name.
 * Sessions come first, because the new session_tags takes its session_id from them by day and
 * new_screenshots refers to them.
 */
import type { Journal } from '../database';

/**
 * Gives each day's record an id of its own, so that a deleted record can wait in the bin beside a new one, and lets
 * screenshots belong to a day. Days that had only tags get a record to hold them.
 */
export function keySessionsById(journal: Journal): void {
  // The ids follow the days, the oldest getting the lowest. deleted_at stays null, so every copied
  // record counts as open.
  journal.exec(`CREATE TABLE new_sessions (
    id INTEGER PRIMARY KEY,
    day TEXT NOT NULL,
    notes TEXT NOT NULL DEFAULT '',
    updated_at TEXT NOT NULL,
    deleted_at TEXT
  );
  INSERT INTO new_sessions (day, notes, updated_at) SELECT day, notes, updated_at FROM sessions ORDER BY day;`);
  // Runs while the old sessions table still exists, since the subquery reads it. Without these
  // records the join on day further down would lose the tags of such days.
  journal
    .prepare(`INSERT INTO new_sessions (day, updated_at)
      SELECT DISTINCT day, ? FROM session_tags WHERE day NOT IN (SELECT day FROM sessions) ORDER BY day`)
    .run(new Date().toISOString());
  // The partial index allows one open record per day beside any number of deleted ones. The CHECK
  // wants exactly one owner per screenshot; the copied ones keep their trade and their id.
  journal.exec(`DROP TABLE sessions;
  ALTER TABLE new_sessions RENAME TO sessions;
  CREATE UNIQUE INDEX sessions_open_day ON sessions (day) WHERE deleted_at IS NULL;

  CREATE TABLE new_session_tags (
    session_id INTEGER NOT NULL REFERENCES sessions (id) ON DELETE CASCADE,
    tag_id INTEGER NOT NULL REFERENCES tags (id) ON DELETE CASCADE,
    score INTEGER,
    PRIMARY KEY (session_id, tag_id)
  );
  INSERT INTO new_session_tags (session_id, tag_id, score)
    SELECT sessions.id, tag_id, score FROM session_tags JOIN sessions USING (day);
  DROP TABLE session_tags;
  ALTER TABLE new_session_tags RENAME TO session_tags;
  CREATE INDEX session_tags_tag ON session_tags (tag_id);

  CREATE TABLE new_screenshots (
    id INTEGER PRIMARY KEY,
    trade_id INTEGER REFERENCES trades (id) ON DELETE CASCADE,
    session_id INTEGER REFERENCES sessions (id) ON DELETE CASCADE,
    file_name TEXT NOT NULL UNIQUE,
    caption TEXT NOT NULL DEFAULT '',
    captured_at TEXT NOT NULL,
    position INTEGER NOT NULL,
    added_at TEXT NOT NULL,
    CHECK ((trade_id IS NULL) <> (session_id IS NULL))
  );
  INSERT INTO new_screenshots (id, trade_id, file_name, caption, captured_at, position, added_at)
    SELECT id, trade_id, file_name, caption, captured_at, position, added_at FROM screenshots;
  DROP TABLE screenshots;
  ALTER TABLE new_screenshots RENAME TO screenshots;
  CREATE INDEX screenshots_trade ON screenshots (trade_id);
  CREATE INDEX screenshots_session ON screenshots (session_id);`);
}
