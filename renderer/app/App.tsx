import { SearchX } from 'lucide-react';
import { useMemo, useState } from 'react';
import { isResultUnit, type ResultUnit } from '../../shared/trades/resultUnit';
import { isRMode, type RMode } from '../../shared/trades/risk';
import type { TagGroup } from '../../shared/trades/tags';
import { AccountChoicesContext, accountChoices } from '../journal/accountChoices';
import { AccountSwitcher } from '../journal/filter/AccountSwitcher';
import { FilterBar } from '../journal/filter/FilterBar';
import { useTradeFilter } from '../journal/filter/useTradeFilter';
import { localToday } from '../journal/localToday';
import type { DayPopupSettings, PageProps } from '../journal/pageProps';
import { findPage } from '../journal/pages';
import { isReportsTab, type ReportsTab } from '../journal/pageTabs';
import { ResultUnitProvider } from '../journal/resultUnit';
import { TradesNotLoaded } from '../journal/TradesGate';
import { useJournal } from '../journal/useJournal';
import {
  type ColorMode,
  DEFAULT_COLOR_MODE,
  isColorMode,
  themeKeyOf,
  useApplyTheme,
  useResolvedMode,
  useSystemContrast,
} from '../kit/display/colorMode';
import { DisplayProvider } from '../kit/display/DisplayProvider';
import { isNavPosition, type NavPosition } from '../kit/display/navPosition';
import { useDisplayPrefs } from '../kit/display/useDisplayPrefs';
import { closeMenus } from '../kit/focus/keyStack';
import { useKeptFocus } from '../kit/focus/useKeptFocus';
import { InTopBar, TopBarSlotContext } from '../kit/InTopBar';
import { Notice } from '../kit/messages/Notice';
import { isBoolean, usePersistentState, writePersistentState } from '../kit/preferences/preferences';
import { AutoImportConfirm } from '../settings/import/AutoImportConfirm';
import { AutoImportNotice } from '../settings/import/AutoImportNotice';
import { ImportDialog } from '../settings/import/ImportDialog';
import { useTradesListImport } from '../settings/import/useTradesListImport';
import { SETTINGS_SECTION_KEY } from '../settings/settingsSections';
import { SetupWizard } from '../settings/setup/SetupWizard';
import { useSetupWizard } from '../settings/setup/useSetupWizard';
import { useAutoUpdateCheck } from '../settings/updates/updatePreferences';
import { AddTradeButton } from '../trades/form/AddTradeButton';
import { LogTradeButton } from '../trades/form/LogTradeButton';
import styles from './App.module.css';
import { DataMenu } from './DataMenu';
import { Finder } from './finder/Finder';
import { useFindJump } from './finder/useFindJump';
import { ContentArea } from './frame/ContentArea';
import { NavBar } from './frame/NavBar';
import { PageErrorBoundary } from './frame/PageErrorBoundary';
import { SkipToPage } from './frame/SkipToPage';
import { TopBar } from './frame/TopBar';
import { usePageAreaVars, WORKSPACE_ID } from './frame/usePageAreaVars';
import { HelpMenu } from './HelpMenu';
import { PAGE_VIEWS } from './pageViews';
import { UpdateBanner } from './UpdateBanner';
import { usePageSwitch } from './usePageSwitch';
import { useShortcuts } from './useShortcuts';

const NO_GROUPS: TagGroup[] = [];

/** The page root: everything that the window shows lives in it. */
export function App() {
  const [navPosition] = usePersistentState<NavPosition>('ui.navPosition', 'top', isNavPosition);
  const [colorMode, setColorMode] = usePersistentState<ColorMode>('ui.colorMode', DEFAULT_COLOR_MODE, isColorMode);
  const [followSystemContrast] = usePersistentState('ui.followSystemContrast', false, isBoolean);
  const [display, setDisplay] = useDisplayPrefs();
  const [resultUnit, setResultUnit] = usePersistentState<ResultUnit>('ui.resultUnit', 'dollars', isResultUnit);
  const [rMode] = usePersistentState<RMode>('ui.rMode', 'net', isRMode);
  const [reportsTab] = usePersistentState<ReportsTab>('ui.reportsTab', 'monthly', isReportsTab);
  const mode = useResolvedMode(colorMode);
  useApplyTheme(mode);
  const systemContrast = useSystemContrast(followSystemContrast);

  const { page: pageId, navigate, goBack, customizing, setCustomizing } = usePageSwitch();
  const page = findPage(pageId);
  const view = PAGE_VIEWS[pageId];
  const { trades, failed, tagGroups, replaceTrade, replaceTrades, reloadJournal } = useJournal(pageId);
  const accounts = useMemo(() => accountChoices(trades ?? []), [trades]);
  const today = localToday();
  const { filter, setFilter, clearFilter, filtered, anyDate, findAnyDate } = useTradeFilter({
    page: pageId,
    trades,
    tagGroups,
    today,
    weekStart: display.weekStart,
  });
  const tradesListImport = useTradesListImport(reloadJournal);
  const setup = useSetupWizard();

  const [finding, setFinding] = useState(false);
  const { jumpTo, notice } = useFindJump(navigate);
  useShortcuts({
    onPreviousPage() {
      closeMenus();
      goBack();
    },
    onFind: () => setFinding(true),
  });
  const [topBarSlot, setTopBarSlot] = useState<HTMLElement | null>(null);
  usePageAreaVars();
  useKeptFocus();
  useAutoUpdateCheck();

  // Prop accounts are judged on all their trades.
  const isFiltered = page.filterable && !(pageId === 'reports' && reportsTab === 'prop');

  const dayPopup = useMemo<DayPopupSettings>(
    () => ({
      rMode,
      tagGroups,
      onTradeUpdated: replaceTrade,
      onTradesUpdated: replaceTrades,
      onJournalChanged: reloadJournal,
    }),
    [rMode, tagGroups, replaceTrade, replaceTrades, reloadJournal],
  );
  const pageProps: PageProps = {
    data: { trades: filtered, total: trades?.length ?? 0, onClearFilters: clearFilter },
    allTrades: trades,
    tradesAnyDate: anyDate,
    filter,
    onFilterChange: setFilter,
    today,
    dayPopup,
    navigate,
    openSettings(section) {
      writePersistentState(SETTINGS_SECTION_KEY, section);
      navigate('settings');
    },
    customizing,
    onCustomizingChange: setCustomizing,
  };

  const renderPage = () => {
    if (trades === null && failed && page.filterable) return <TradesNotLoaded onRetry={reloadJournal} />;
    return <view.Page {...pageProps} />;
  };

  return (
    <DisplayProvider prefs={display} themeKey={themeKeyOf(mode, display, systemContrast)}>
      <ResultUnitProvider unit={resultUnit} rMode={rMode}>
        <div className={styles.window}>
          <SkipToPage />
          <UpdateBanner />
          <div className={navPosition === 'left' ? `${styles.shell} ${styles.side}` : styles.shell}>
            <NavBar
              position={navPosition}
              activePage={pageId}
              onNavigate={navigate}
              mode={mode}
              onToggleMode={() => setColorMode(mode === 'dark' ? 'light' : 'dark')}
              data={
                <DataMenu
                  importing={tradesListImport.importing}
                  onImport={tradesListImport.run}
                  trades={filtered}
                  findAnyDate={findAnyDate}
                  filter={filter}
                  rMode={rMode}
                  tagGroups={tagGroups ?? NO_GROUPS}
                  onImported={reloadJournal}
                />
              }
              help={<HelpMenu />}
              account={
                <AccountSwitcher
                  accounts={accounts}
                  selected={filter.accounts}
                  onChange={(chosen) => setFilter({ ...filter, accounts: chosen })}
                />
              }
              primary={<LogTradeButton accounts={accounts} onAdded={reloadJournal} />}
            />
            <div id={WORKSPACE_ID} className={styles.workspace}>
              <TopBar page={page} slotRef={setTopBarSlot} divider={pageId !== 'settings'} />
              <TopBarSlotContext value={topBarSlot}>
                <InTopBar>{view.Tabs && <view.Tabs />}</InTopBar>
                <InTopBar>
                  {isFiltered && trades !== null && trades.length > 0 && (
                    <FilterBar
                      filter={filter}
                      onChange={setFilter}
                      allTrades={trades}
                      tagGroups={tagGroups ?? NO_GROUPS}
                      matchCount={filtered?.length ?? 0}
                      today={today}
                      unit={resultUnit}
                      onUnitChange={setResultUnit}
                      onTimeFormatChange={(timeFormat) => setDisplay({ ...display, timeFormat })}
                    />
                  )}
                </InTopBar>
                <InTopBar>{view.TopBarEnd && <view.TopBarEnd {...pageProps} />}</InTopBar>
                <AccountChoicesContext value={accounts}>
                  {/* A new format makes the page anew too, so that every date and time is written in it. The settings
                      page, where it is chosen, stays as it stands. */}
                  <ContentArea
                    key={pageId === 'settings' ? pageId : `${pageId} ${display.dateFormat} ${display.timeFormat}`}
                  >
                    <PageErrorBoundary>{renderPage()}</PageErrorBoundary>
                  </ContentArea>
                  <AddTradeButton
                    onAdded={reloadJournal}
                    customizes={pageId === 'calendar' ? 'calendar' : 'dashboard'}
                    onCustomize={() => {
                      if (pageId !== 'calendar') navigate('dashboard');
                      setCustomizing(true);
                    }}
                  />
                </AccountChoicesContext>
              </TopBarSlotContext>
            </div>
          </div>
        </div>
        {setup.isOpen && (
          <SetupWizard
            onImported={reloadJournal}
            onClose={() => {
              setup.close();
              navigate('dashboard');
            }}
          />
        )}
        {tradesListImport.outcome && (
          <ImportDialog outcome={tradesListImport.outcome} onClose={tradesListImport.close} />
        )}
        <AutoImportNotice onImported={reloadJournal} />
        <AutoImportConfirm />
        {finding && <Finder onPick={jumpTo} onClose={() => setFinding(false)} />}
        {notice && (
          <Notice ok icon={SearchX}>
            {notice}
          </Notice>
        )}
      </ResultUnitProvider>
    </DisplayProvider>
  );
}
