import { useMemo } from 'react';
import { AccountChoicesContext, accountChoices } from '../journal/accountChoices';
import { JournalProvider } from '../journal/journal';
import { TradedDaysContext, tradedDays } from '../journal/tradedDays';
import { useLoadedJournal } from '../journal/useLoadedJournal';
import { MainWindow } from './MainWindow';
import { PreferencesProvider } from './PreferencesProvider';
import { usePageSwitch } from './usePageSwitch';

/** The page root: everything that the window shows lives in it. */
export function App() {
  const pages = usePageSwitch();
  const { trades, failure, ...journal } = useLoadedJournal(pages.page);
  const accounts = useMemo(() => accountChoices(trades ?? []), [trades]);
  const hasTrades = useMemo(() => tradedDays(trades ?? []), [trades]);
  return (
    <PreferencesProvider>
      <JournalProvider {...journal}>
        <AccountChoicesContext value={accounts}>
          <TradedDaysContext value={hasTrades}>
            <MainWindow pages={pages} trades={trades} failure={failure} />
          </TradedDaysContext>
        </AccountChoicesContext>
      </JournalProvider>
    </PreferencesProvider>
  );
}
