/*
 * Builds one menu out of a list of entries, each with its icon, texts, action and, where it can be
 * barred, the reason. The folder import, the journal import and the daily card put what they get
 * into state, which opens the matching dialog; closing it sets that state back to null. Exports go
 * through the shared run, which comes with the busy flag and the notice. The trades list import
 * belongs to the parent and is only started here.
 */
import {
  BookUp,
  Braces,
  Database,
  Download,
  FileDown,
  FileText,
  ImageDown,
  Images,
  type LucideIcon,
  Share2,
} from 'lucide-react';
import { useState } from 'react';
import { kestrune } from '../../bridge/client';
import type { FolderShotSummary, JournalJsonSummary } from '../../shared/settings/media';
import type { StoredTrade } from '../../shared/trades/trade';
import type { TradeFilter } from '../../shared/trades/tradeFilter';
import { tradeCount } from '../../shared/values/format';
import type { WhyHidden } from '../journal/filter/whyHidden';
import { DailyCardDialog } from '../journal/print/DailyCardDialog';
import { pdfNotice } from '../journal/print/pdfNotice';
import { useTradingReport } from '../journal/print/useTradingReport';
import { useResultUnit } from '../journal/resultUnit';
import { savedTrades } from '../journal/savedTrades';
import { buttonClass } from '../kit/buttons/Button';
import { ContextMenuItem } from '../kit/menus/ContextMenuItem';
import { Dropdown } from '../kit/menus/Dropdown';
import { type ExportNoticeState, useExportNotice } from '../kit/messages/useExportNotice';
import { JournalJsonImport } from '../settings/import/JournalJsonImport';
import { ShotFolderImport } from '../settings/import/ShotFolderImport';
import type { TradesListImport } from '../settings/import/useTradesListImport';
import { copiedScreenshots } from './copiedScreenshots';

type DataMenuProps = {
  /** The import that the menu starts. */
  tradesList: TradesListImport;
  /** The trades that pass the filter; null while they are not yet known. */
  trades: readonly StoredTrade[] | null;
  /** Those that pass it on any day. */
  findAnyDate: () => readonly StoredTrade[];
  filter: TradeFilter;
  whyHidden: WhyHidden;
};

/** Moves trades in and out of the journal. Exports cover what the filter shows. */
export function DataMenu({ tradesList, trades, findAnyDate, filter, whyHidden }: DataMenuProps) {
  const { importing } = tradesList;
  const { rMode } = useResultUnit();
  const { busy, run, notice } = useExportNotice();
  const saveReport = useTradingReport();
  // For this state and the two below it, null means that the dialog is closed.
  const [cardTrades, setCardTrades] = useState<readonly StoredTrade[] | null>(null);
  const [shotFolder, setShotFolder] = useState<FolderShotSummary | null>(null);
  const [otherJournal, setOtherJournal] = useState<JournalJsonSummary | null>(null);
  // Unloaded and empty both give 0, so the exports are barred in either case.
  const count = trades?.length ?? 0;
  const scope = `${tradeCount(count)}, as filtered`;
  const idle = busy ? 'Exporting…' : 'Data';
  // An import outranks an export in the label when both are under way.
  const text = importing ? 'Importing…' : idle;
  const whyBusy = busy ? 'An export is still running' : undefined;
  const whyNoImport = importing ? 'An import is still running' : undefined;
  // A running export is named first; the lack of trades is given as the reason only when none is
  // running.
  const whyNoExport = whyBusy ?? (count === 0 ? 'There are no trades to export' : undefined);

  // Makes the two parts that the exports have in common, to be spread into an entry: the reason
  // that bars it, and the click that hands the shown trades to save within run.
  const exporting = (save: (trades: readonly StoredTrade[]) => Promise<ExportNoticeState | undefined>) => ({
    whyNot: whyNoExport,
    onSelect: () => void run(() => save(trades ?? [])),
  });
  // The title doubles as the React key, so no two entries may share one.
  const entries: Entry[] = [
    {
      icon: FileDown,
      title: 'Import Trades list…',
      note: 'Sierra Chart .txt',
      whyNot: whyNoImport,
      onSelect: tradesList.run,
    },
    {
      icon: ImageDown,
      title: 'Import screenshots from a folder…',
      note: 'Attached to their trades by name',
      // A null answer leaves the dialog closed.
      onSelect: async () => setShotFolder(await kestrune.chooseShotFolder()),
    },
    {
      icon: BookUp,
      title: 'Import from another journal…',
      note: 'Its JSON export, with screenshots',
      whyNot: whyNoImport,
      onSelect: () =>
        void run(async () => {
          // A ready file opens the import dialog, a failed one returns its message for the notice,
          // and any other status ends here with neither.
          const answer = await kestrune.chooseJournalJson();
          if (answer.status === 'ready') setOtherJournal(answer.summary);
          return answer.status === 'failed' ? { ok: false, text: answer.message } : undefined;
        }),
    },
    {
      icon: FileText,
      title: 'Export PDF report',
      note: scope,
      ...exporting(async (shown) => pdfNotice(await saveReport(shown, filter))),
    },
    {
      icon: Share2,
      title: 'Daily P&L PDF…',
      note: "One day's P&L as a card to share",
      whyNot: whyBusy ?? (trades === null ? 'The trades are still loading' : undefined),
      // The trades are gathered at the click, not at each render, and the dialog keeps that list
      // even if the filter changes later. They come from any day, so a date filter that leaves no
      // trades doesn't bar this entry as it bars the exports. An empty list is still truthy, so
      // the dialog opens then too.
      onSelect: () => setCardTrades(findAnyDate()),
    },
    {
      icon: Download,
      title: 'Export CSV',
      note: scope,
      ...exporting(async (shown) => savedTrades(await kestrune.exportTradesCsv({ tradeIds: idsOf(shown), rMode }))),
    },
    {
      icon: Braces,
      title: 'Export JSON',
      note: `${scope}, everything`,
      ...exporting(async (shown) => savedTrades(await kestrune.exportTradesJson({ tradeIds: idsOf(shown), rMode }))),
    },
    {
      icon: Images,
      title: 'Export screenshots',
      note: `${scope}, readable names`,
      ...exporting(async (shown) => copiedScreenshots(await kestrune.exportScreenshots(idsOf(shown)))),
    },
  ];

  return (
    <>
      <Dropdown
        label={
          <>
            <Database aria-hidden="true" />
            <span>{text}</span>
          </>
        }
        name={text}
        title={text}
        chevron={false}
        align="end"
        buttonClassName={buttonClass('quiet')}
      >
        {(close) =>
          entries.map(({ icon, title, note, whyNot, onSelect }) => (
            <ContextMenuItem
              key={title}
              icon={icon}
              note={note}
              disabled={whyNot !== undefined}
              title={whyNot}
              onSelect={() => {
                // Closes the menu before the action starts, so that it doesn't stay open over a
                // dialog or during a long export.
                close();
                onSelect();
              }}
            >
              {title}
            </ContextMenuItem>
          ))
        }
      </Dropdown>
      {notice}
      {cardTrades && <DailyCardDialog pickFrom={cardTrades} run={run} onClose={() => setCardTrades(null)} />}
      {shotFolder && <ShotFolderImport summary={shotFolder} onClose={() => setShotFolder(null)} />}
      {otherJournal && (
        <JournalJsonImport summary={otherJournal} whyHidden={whyHidden} onClose={() => setOtherJournal(null)} />
      )}
    </>
  );
}

type Entry = {
  icon: LucideIcon;
  title: string;
  note: string;
  /** Why it can't be chosen at this moment. */
  whyNot?: string;
  /**
   * May return a promise, as the folder entry does; the menu doesn't wait for it.
   */
  onSelect: () => void;
};

/**
 * Exports send ids over the bridge rather than whole trades, in the order of the list given.
 */
function idsOf(trades: readonly StoredTrade[]): number[] {
  return trades.map(({ id }) => id);
}
