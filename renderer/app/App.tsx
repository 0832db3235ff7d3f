import { useMemo } from 'react';
import { AccountChoicesContext, accountChoices } from '../journal/accountChoices';
import { dayHasTrades, HasTradesContext } from '../journal/dayHasTrades';
import { JournalProvider } from '../journal/journal';
import { useLoadedJournal } from '../journal/useLoadedJournal';
import { MainWindow } from './MainWindow';
import { PreferencesProvider } from './PreferencesProvider';
import { usePageSwitch } from './usePageSwitch';

/** The page root: everything that the window shows lives in it. */
export function App() {
  const pages = usePageSwitch();
  const { trades, failure, ...journal } = useLoadedJournal(pages.page);
  const accounts = useMemo(() => accountChoices(trades ?? []), [trades]);
  const hasTrades = useMemo(() => dayHasTrades(trades ?? []), [trades]);
  return (
    <PreferencesProvider>
      <JournalProvider {...journal}>
        <AccountChoicesContext value={accounts}>
          <HasTradesContext value={hasTrades}>
            <MainWindow pages={pages} trades={trades} failure={failure} />
          </HasTradesContext>
        </AccountChoicesContext>
      </JournalProvider>
    </PreferencesProvider>
  );
}
