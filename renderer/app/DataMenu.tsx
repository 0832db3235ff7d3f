import { Braces, Database, Download, FileDown, Images, type LucideIcon } from 'lucide-react';
import { kestrune } from '../../bridge/client';
import type { ExportOutcome, SavedFile } from '../../bridge/operations';
import type { RMode } from '../../shared/trades/risk';
import type { StoredTrade } from '../../shared/trades/trade';
import { formatNumber, tradeCount } from '../../shared/values/format';
import { buttonClass } from '../kit/controls/Button';
import { ContextMenuItem } from '../kit/controls/ContextMenuItem';
import { Dropdown } from '../kit/controls/Dropdown';
import { type ExportNoticeState, useExportNotice } from '../kit/controls/useExportNotice';

type DataMenuProps = {
  label?: string;
  /** A Trades-list import started here is running. */
  importing: boolean;
  onImport: () => void;
  /** The trades that pass the filter; null while they are not yet known. */
  trades: readonly StoredTrade[] | null;
  rMode: RMode;
};

/** Moves trades in and out of the journal. Exports cover what the filter shows. */
export function DataMenu({ label = 'Data', importing, onImport, trades, rMode }: DataMenuProps) {
  const { busy, run, notice } = useExportNotice();
  const count = trades?.length ?? 0;
  const scope = `${tradeCount(count)}, as filtered`;
  const idle = busy ? 'Exporting…' : label;
  const whyNoExport = busy ? 'An export is still running' : count === 0 ? 'There are no trades to export' : undefined;
  const text = importing ? 'Importing…' : idle;

  const exports: Export[] = [
    {
      icon: Download,
      title: 'Export CSV',
      note: scope,
      save: async (tradeIds) => savedTrades(await kestrune.exportTradesCsv({ tradeIds, rMode })),
    },
    {
      icon: Braces,
      title: 'Export JSON',
      note: `${scope}, everything`,
      save: async (tradeIds) => savedTrades(await kestrune.exportTradesJson({ tradeIds, rMode })),
    },
    {
      icon: Images,
      title: 'Export screenshots',
      note: `${scope}, readable names`,
      save: async (tradeIds) => copiedScreenshots(await kestrune.exportScreenshots(tradeIds)),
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
        {(close) => (
          <>
            <ContextMenuItem
              icon={FileDown}
              note="Sierra Chart .txt"
              disabled={importing}
              title={importing ? 'An import is still running' : undefined}
              onSelect={() => {
                close();
                onImport();
              }}
            >
              Import Trades list…
            </ContextMenuItem>
            {exports.map(({ icon, title, note, save }) => (
              <ContextMenuItem
                key={title}
                icon={icon}
                note={note}
                disabled={whyNoExport !== undefined}
                title={whyNoExport}
                onSelect={() => {
                  close();
                  run(() => save((trades ?? []).map((trade) => trade.id)));
                }}
              >
                {title}
              </ContextMenuItem>
            ))}
          </>
        )}
      </Dropdown>
      {notice}
    </>
  );
}

type Export = {
  icon: LucideIcon;
  title: string;
  note: string;
  save: (tradeIds: number[]) => Promise<ExportNoticeState | undefined>;
};

function savedTrades(answer: ExportOutcome<SavedFile>): ExportNoticeState | undefined {
  if (answer.status === 'cancelled') return undefined;
  if (answer.status === 'failed') return { ok: false, text: answer.message };
  return { ok: true, text: `Saved ${formatNumber(answer.count)} trades to ${answer.fileName}.` };
}

function copiedScreenshots(answer: ExportOutcome<SavedFile>): ExportNoticeState | undefined {
  if (answer.status === 'cancelled') return undefined;
  if (answer.status === 'failed') return { ok: false, text: answer.message };
  if (answer.count === 0) return { ok: true, text: 'These trades have no screenshots.' };
  return { ok: true, text: `Copied ${formatNumber(answer.count)} screenshots to ${answer.fileName}.` };
}
