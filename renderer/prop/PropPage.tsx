/*
 * Shows the prop accounts as an overview, as charts and one by one, all narrowed by the same
 * filter. The stored names lead to `chosen`, then `shown`, `groups` and `order`, each memoized
 * from the step before. The window, the side report and the link dialog keep only a key and look
 * their report up on each render, so they follow when a reload brings new reports. Changes are
 * followed by `onReload`, and the results return through the props.
 */
import { useCallback, useMemo, useState } from 'react';
import type { Account } from '../../shared/accounts/accounts';
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import type { StoredTrade } from '../../shared/trades/trade';
import { plural } from '../../shared/values/format';
import { FilterSummary } from '../journal/filter/FilterSummary';
import { Segmented } from '../kit/choices/Segmented';
import { InTopBar } from '../kit/InTopBar';
import { Notice } from '../kit/messages/Notice';
import { usePersistentState } from '../kit/preferences/preferences';
import { classNames } from '../kit/styles/classNames';
import { useTradesWindow } from '../trades/windows/useTradesWindow';
import { accountGroups } from './accountGroups';
import { AccountViews } from './accounts/AccountViews';
import { PropWindow } from './accounts/PropWindow';
import { PropCharts } from './charts/PropCharts';
import { LinkFundedDialog } from './LinkFundedDialog';
import { linkFunded } from './linkFunded';
import { PropOverviewPanel } from './overview/PropOverviewPanel';
import { PropFilter } from './PropFilter';
import styles from './PropPage.module.css';
import { PropSection } from './PropSection';
import { isNameList } from './propChoice';
import { isPropView, PROP_VIEWS, type PropView } from './propViews';
import { reportKey } from './reportKey';
import { ACCOUNTS_ID, useAccountsJump } from './useAccountsJump';

type PropPageProps = {
  trades: readonly StoredTrade[];
  accounts: readonly Account[];
  /** At least one. */
  reports: readonly PropAccountReport[];
  onReload: () => void;
};

/** The prop accounts together, in charts, and one by one. */
export function PropPage({ trades, accounts, reports, onReload }: PropPageProps) {
  const [stored, setChosen] = usePersistentState<string[]>('ui.propFilter', [], isNameList);
  const [view, setView] = usePersistentState<PropView>('ui.propView', 'list', isPropView);
  const [enlarged, setEnlarged] = useState<string>();
  const [windowKey, setWindowKey] = useState<string | null>(null);
  const [sideKey, setSideKey] = useState<string | null>(null);
  const [linkingKey, setLinkingKey] = useState<string | null>(null);
  const [refusal, setRefusal] = useState<string | null>(null);
  // While this window, an account's window or the link dialog is open, the charts get `keysActive`
  // false, so they don't react to keys meant for what lies on top.
  const { show, tradesWindow } = useTradesWindow(trades);
  const { jump, arrived, onShown } = useAccountsJump();

  // Leaves out stored names that no report has any more. If only 'A' was stored and 'A' is gone,
  // this is empty and the page shows all accounts instead of none. The stored list itself isn't
  // changed, so the name counts again if its report returns.
  const chosen = useMemo(
    () => stored.filter((name) => reports.some((report) => report.name === name)),
    [stored, reports],
  );
  // Never empty: there is at least one report, and each chosen name matches one.
  const shown = useMemo(
    () => (chosen.length === 0 ? reports : reports.filter(({ name }) => chosen.includes(name))),
    [chosen, reports],
  );
  const groups = useMemo(() => accountGroups(shown), [shown]);
  // The reports in the sequence of their groups, for the window as well as for the first choice of
  // the split view.
  const order = useMemo(() => groups.flatMap(({ list }) => list), [groups]);
  // Searches only the shown reports, so an account that the filter hides gives undefined, as does
  // a null key.
  const inOrder = (key: string | null) => order.find((report) => reportKey(report) === key);

  const isSplit = view === 'split';
  // A `windowKey` left from another view opens no window in the split view.
  const inWindow = isSplit ? undefined : inOrder(windowKey);
  // The split view needs a report to show, so without a match the first one stands in.
  const side = inOrder(sideKey) ?? order[0];
  // Searches all reports, not just the shown ones, so the filter doesn't take away an open link
  // dialog.
  const linking = reports.find((report) => reportKey(report) === linkingKey);
  const open = useCallback(
    (report: PropAccountReport) => (isSplit ? setSideKey : setWindowKey)(reportKey(report)),
    [isSplit],
  );
  // For the overview and the charts, which stand above the accounts. In the split view the report
  // appears further down the page, so the page has to jump there; in the other views a window
  // opens and nothing more is needed.
  const openFromAbove = useCallback(
    (report: PropAccountReport) => {
      open(report);
      if (!isSplit) return;
      // An enlarged chart would hide the report, and gives the keyboard back to its place as it closes.
      setEnlarged(undefined);
      // Waits for the next frame, so the jump comes after the chart has begun to close; done at
      // once, it could be undone when the keyboard focus goes back.
      requestAnimationFrame(jump);
    },
    [open, isSplit, jump],
  );
  // `linkFunded` resolves to a refusal text or to null, and either way the dialog closes; a text
  // then appears as a notice. If it throws, the dialog stays open and the error reaches its own
  // catch, which shows the message there.
  const link = async (evaluation: PropAccountReport, funded: string | null) => {
    try {
      setRefusal(await linkFunded(evaluation, funded, accounts));
      setLinkingKey(null);
    } finally {
      // Runs after success, refusal and failure alike, so the page is brought up to date in each
      // case.
      onReload();
    }
  };
  const askForFunded = (evaluation: PropAccountReport) => {
    // The funded account may have been imported since the page was opened.
    onReload();
    // Doesn't wait for the reload: the dialog opens with the reports at hand and takes in new ones
    // as they arrive.
    setLinkingKey(reportKey(evaluation));
  };
  // Shared by the account views and the window, so a card acts alike in both. It gets all reports,
  // not just the shown ones.
  const card = { reports, onMoveToFunded: askForFunded, onRemoved: onReload, onShowTrades: show };

  return (
    <div className={styles.page}>
      <InTopBar>
        <div role="toolbar" aria-label="Filters" className={styles.filters}>
          <PropFilter reports={reports} chosen={chosen} onChange={setChosen} />
          {chosen.length > 0 && (
            <FilterSummary
              shown={shown.length}
              of={plural(reports.length, 'prop account')}
              onClear={() => setChosen([])}
            />
          )}
        </div>
      </InTopBar>

      <PropSection title="Overview">
        <PropOverviewPanel reports={shown} onOpen={openFromAbove} onJumpToAccounts={jump} onShowTrades={show} />
      </PropSection>
      <PropSection title="Performance">
        <PropCharts
          reports={shown}
          onShowTrades={show}
          onOpenAccount={openFromAbove}
          enlarged={enlarged}
          onEnlarge={setEnlarged}
          keysActive={!tradesWindow && !inWindow && !linking}
        />
      </PropSection>
      <PropSection
        id={ACCOUNTS_ID}
        title="Accounts"
        count={shown.length}
        className={classNames(styles.accounts, arrived && styles.arrived)}
        onAnimationEnd={onShown}
        tools={<Segmented tight label="Show accounts as" options={PROP_VIEWS} value={view} onChange={setView} />}
      >
        {side && <AccountViews view={view} groups={groups} side={side} onOpen={open} card={card} />}
      </PropSection>

      {inWindow && (
        <PropWindow
          {...card}
          order={order}
          current={inWindow}
          onShow={(report) => setWindowKey(reportKey(report))}
          onClose={() => setWindowKey(null)}
        />
      )}
      {tradesWindow}
      {linking && (
        <LinkFundedDialog
          evaluation={linking}
          accounts={accounts}
          reports={reports}
          onLink={(funded) => link(linking, funded)}
          onClose={() => setLinkingKey(null)}
        />
      )}
      {refusal && (
        <Notice ok={false} onClose={() => setRefusal(null)}>
          {refusal}
        </Notice>
      )}
    </div>
  );
}
