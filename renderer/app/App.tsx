/*
 * Loads the journal at the root and hands it down: the trades and any failure go to the main
 * window as props, the rest through context.
 */
import { useMemo } from 'react';
import { AccountChoicesContext, accountChoices } from '../journal/accountChoices';
import { DayTradeCountContext, dayTradeCount } from '../journal/dayTradeCount';
import { JournalProvider } from '../journal/journal';
import { useLoadedJournal } from '../journal/useLoadedJournal';
import { MainWindow } from './MainWindow';
import { PreferencesProvider } from './PreferencesProvider';
import { usePageSwitch } from './usePageSwitch';

/** The page root: everything that the window shows lives in it. */
export function App() {
  const pages = usePageSwitch();
  const { trades, failure, ...journal } = useLoadedJournal(pages.page);
  // Trades that haven't loaded count as none. Both values are memoized on the trades, so a render
  // that brings the same trades doesn't hand new context values to everything that reads them.
  const accounts = useMemo(() => accountChoices(trades ?? []), [trades]);
  const tradesOn = useMemo(() => dayTradeCount(trades ?? []), [trades]);
  return (
    <PreferencesProvider>
      <JournalProvider {...journal}>
        <AccountChoicesContext value={accounts}>
          <DayTradeCountContext value={tradesOn}>
            <MainWindow pages={pages} trades={trades} failure={failure} />
          </DayTradeCountContext>
        </AccountChoicesContext>
      </JournalProvider>
    </PreferencesProvider>
  );
}
