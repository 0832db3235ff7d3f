/*
 * Loads all that the bin shows and lays out the retention card above one card for each kind of
 * deleted thing. The lists are loaded here and handed down, so the tab can wait for them together.
 * A counter, raised when the retention record reports a change, ties the lists and their cards to
 * the limit in force.
 */
import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { RetentionSettings } from '../../../shared/settings/retention';
import { useJournal } from '../../journal/journal';
import { useLoaded } from '../../kit/background/useLoaded';
import { settingsRecord } from '../../kit/preferences/settingsRecord';
import { useSettingsRecord } from '../../kit/preferences/useSettingsRecord';
import { DeletedAccounts } from './DeletedAccounts';
import { DeletedScreenshots } from './DeletedScreenshots';
import { DeletedSessions } from './DeletedSessions';
import { DeletedTagItems } from './DeletedTagItems';
import { DeletedTrades } from './DeletedTrades';
import { RetentionCard } from './RetentionCard';

/**
 * The bridge's answer to saving is not used: the record takes the retention that was sent, and
 * only once the call has succeeded.
 */
const retentionRecord = settingsRecord<RetentionSettings>(kestrune.getRetention, async (retention) => {
  await kestrune.setRetention(retention);
  return retention;
});

/** The bin: everything that the trader deleted, until it is restored or removed for good. */
export function DeletedTab() {
  // A new limit may have removed some: the lists are read again, and their cards begin anew.
  const [applied, setApplied] = useState(0);
  const { reloadJournal } = useJournal();
  // Raising the counter reruns each load that depends on it and changes the cards' keys. The cards
  // are mounted afresh, so a search typed into the trades card is gone too.
  const retention = useSettingsRecord(retentionRecord, () => {
    setApplied((times) => times + 1);
    reloadJournal();
  });
  const accounts = useLoaded(kestrune.listDeletedAccounts, [applied]);
  const trades = useLoaded(kestrune.listDeletedTrades, [applied]);
  // A retention limit has no bearing on this switch, so it is not loaded again with the lists.
  const allowReimport = useLoaded(kestrune.getAllowReimport, []);
  const screenshots = useLoaded(kestrune.listDeletedScreenshots, [applied]);
  const sessions = useLoaded(kestrune.listDeletedSessions, [applied]);
  const tags = useLoaded(kestrune.listDeletedTagItems, [applied]);

  // All at once, so that no card pushes another down.
  const parts = [retention, accounts, trades, allowReimport, screenshots, sessions, tags];
  // A failed load counts as finished although its value is null, or one failure would keep the
  // whole tab blank. An empty list is not null and holds nothing up.
  if (parts.some(({ value, failed }) => value === null && !failed)) return null;
  return (
    <>
      <RetentionCard retention={retention} />
      <DeletedAccounts key={`accounts ${applied}`} list={accounts} />
      <DeletedTrades key={`trades ${applied}`} list={trades} allowReimport={allowReimport} />
      <DeletedScreenshots key={`screenshots ${applied}`} list={screenshots} />
      <DeletedSessions key={`sessions ${applied}`} list={sessions} />
      <DeletedTagItems key={`tags ${applied}`} list={tags} />
    </>
  );
}
