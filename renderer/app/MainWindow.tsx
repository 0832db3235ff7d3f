/*
 * Lays out the window and links its parts. usePageProps turns the page switch and the trades into
 * what the page, its tools and the data menu share, such as the filter and the passing trades. A
 * change of account goes back through onFilterChange as part of that same filter. One trades list
 * import serves both the data menu, which starts it, and the dialogs at the end.
 */
import { useEffect, useState } from 'react';
import type { StoredTrade } from '../../shared/trades/trade';
import { AccountSwitcher } from '../journal/filter/AccountSwitcher';
import { FilterMeaningContext } from '../journal/filter/filterMeaning';
import { hiddenText, type WhyHidden } from '../journal/filter/whyHidden';
import { useJournal } from '../journal/journal';
import type { TradeList } from '../journal/useTrades';
import { fetchOtherScripts } from '../kit/background/ownScript';
import { useNavPosition } from '../kit/display/navPosition';
import { TopBarSlotContext } from '../kit/InTopBar';
import { useExportNotice } from '../kit/messages/useExportNotice';
import { classNames } from '../kit/styles/classNames';
import { useControlRules } from '../kit/useControlRules';
import { useTradesListImport } from '../settings/import/useTradesListImport';
import { useAutoUpdateCheck } from '../settings/updates/updatePreferences';
import { AddTradeButton } from '../trades/form/AddTradeButton';
import { LogTradeButton } from '../trades/form/LogTradeButton';
import { DataMenu } from './DataMenu';
import { NavBar } from './frame/NavBar';
import { SkipToPage } from './frame/SkipToPage';
import { TopBar } from './frame/TopBar';
import { usePageAreaVars, WORKSPACE_ID } from './frame/usePageAreaVars';
import { HelpMenu } from './HelpMenu';
import styles from './MainWindow.module.css';
import { PageArea } from './PageArea';
import { PageTools } from './PageTools';
import { UpdateBanner } from './UpdateBanner';
import { usePageProps } from './usePageProps';
import type { PageSwitch } from './usePageSwitch';
import { WindowDialogs } from './WindowDialogs';

const HIDDEN = "The trade was added, but it doesn't match the current filters.";

type MainWindowProps = Pick<TradeList, 'trades' | 'failure'> & { pages: PageSwitch };

/** The menu, the top bar and the page on show, with the dialogs over them. */
export function MainWindow({ pages, trades, failure }: MainWindowProps) {
  const { page, navigate, setCustomizing } = pages;
  const { pageProps, meaning, findAnyDate, countHidden } = usePageProps(pages, trades);
  const { filter, onFilterChange } = pageProps;
  const { reloadJournal } = useJournal();
  const [navPosition] = useNavPosition();
  const tradesList = useTradesListImport();
  // The element arrives through a ref callback and is kept in state, not in a plain ref, so that
  // the window renders again once it exists and the parts under the context receive it. On the
  // first render it is null.
  const [topBarSlot, setTopBarSlot] = useState<HTMLElement | null>(null);
  usePageAreaVars();
  useControlRules();
  useAutoUpdateCheck();
  const { run, notice } = useExportNotice();
  // Reloads the journal, then tells in a notice whether the filter lets the new trade through. The
  // check uses the trade as handed over, so it doesn't wait for the reload.
  const showAdded = (trade: StoredTrade) => {
    reloadJournal();
    // Who sees it nowhere takes it for lost, and types it again.
    void run(async () => ({ ok: true, text: countHidden([trade]) === 0 ? 'The trade was added.' : HIDDEN }));
  };
  // Looks the added ids up among the loaded trades and counts those that the filter hides, beside
  // the total added. The set makes duplicates count once: ids 5, 5 and 7 give a total of 2.
  const whyHidden: WhyHidden = (addedIds) => {
    const added = new Set(addedIds);
    return hiddenText(countHidden(trades?.filter(({ id }) => added.has(id)) ?? []), added.size);
  };
  // A failed load counts as settled too, so the other scripts are fetched then as well. The effect
  // depends on this boolean and not on the trades, so a reload doesn't repeat it while the value
  // stays true.
  const isFilled = trades !== null || failure !== null;
  useEffect(() => {
    if (isFilled) void fetchOtherScripts();
  }, [isFilled]);

  // Every page but the calendar offers to customize the dashboard. There, trades that are still
  // null count as present, since undefined isn't 0; only a loaded, empty list takes the action
  // away.
  const customizable = page === 'calendar' ? 'calendar' : 'dashboard';
  // The calendar shows its days whatever the filter leaves.
  const hasTrades = customizable === 'calendar' ? pageProps.data.total > 0 : pageProps.data.trades?.length !== 0;
  return (
    <>
      <div className={styles.window}>
        <SkipToPage />
        <UpdateBanner />
        <div className={classNames(styles.shell, navPosition === 'left' && styles.side)}>
          <NavBar
            position={navPosition}
            activePage={page}
            onNavigate={navigate}
            data={
              <DataMenu
                tradesList={tradesList}
                trades={pageProps.data.passing}
                findAnyDate={findAnyDate}
                filter={filter}
                whyHidden={whyHidden}
              />
            }
            help={<HelpMenu />}
            account={
              <AccountSwitcher
                selected={filter.accounts}
                onChange={(accounts) => onFilterChange({ ...filter, accounts })}
              />
            }
            primary={<LogTradeButton onAdded={showAdded} />}
          />
          <div id={WORKSPACE_ID} className={styles.workspace}>
            <TopBar page={page} slotRef={setTopBarSlot} />
            <TopBarSlotContext value={topBarSlot}>
              <PageTools page={page} pageProps={pageProps} />
              <FilterMeaningContext value={meaning}>
                <PageArea page={page} pageProps={pageProps} failure={failure} />
              </FilterMeaningContext>
              <AddTradeButton
                onAdded={showAdded}
                customizes={customizable}
                onCustomize={
                  hasTrades
                    ? () => {
                        // From another page, this first leads to the one that is to be customized.
                        navigate(customizable);
                        setCustomizing(true);
                      }
                    : null
                }
              />
            </TopBarSlotContext>
          </div>
        </div>
      </div>
      {notice}
      <WindowDialogs tradesList={tradesList} whyHidden={whyHidden} navigate={navigate} />
    </>
  );
}
