/*
 * Shows the deleted trades with a search over them, to be restored or removed for good. The search
 * narrows the loaded list, and the card gets that narrowed list, so its buttons for all act on the
 * matches alone. Both actions send ids in batches no larger than MAX_TRADE_IDS. A restore that
 * brings back fewer trades than asked is explained by the deleted accounts they belong to.
 */
import { useMemo, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { type DeletedTrade, MAX_TRADE_IDS } from '../../../shared/trades/trade';
import { formatCurrency, formatDateTime, formatNumber } from '../../../shared/values/format';
import { matches, searchWords } from '../../../shared/values/matches';
import { useJournal } from '../../journal/journal';
import { pnlClass } from '../../journal/pnlClass';
import { inBatches } from '../../kit/background/inBatches';
import type { Loaded } from '../../kit/background/useLoaded';
import { SearchField } from '../../kit/fields/SearchField';
import { CutText } from '../../kit/rows/CutText';
import { CardLine } from '../rows/CardLine';
import { AllowReimport } from './AllowReimport';
import { BinCard } from './BinCard';
import styles from './DeletedTrades.module.css';
import { idOf } from './idOf';
import { searchTextOf } from './searchTrades';
import { sideLabel } from './sideLabel';
import { useBin } from './useBin';

type DeletedTradesProps = { list: Loaded<DeletedTrade[]>; allowReimport: Loaded<boolean> };

export function DeletedTrades({ list, allowReimport }: DeletedTradesProps) {
  const { reloadJournal } = useJournal();
  const [search, setSearch] = useState('');
  const trades = list.value ?? NO_TRADES;
  const words = searchWords(search);
  const isSearching = words.length > 0;
  // The search texts are built when a search begins and kept while its words change, so a further
  // keystroke only repeats the matching. Without a search none are built.
  const texts = useMemo(() => (isSearching ? trades.map(searchTextOf) : []), [trades, isSearching]);
  // Texts and trades share their order, so an index in one finds its partner in the other.
  const shown = isSearching ? trades.filter((_, index) => matches(texts[index] ?? '', words)) : trades;
  const bin = useBin(list, {
    async restore(asked) {
      const counts = await inBatches(asked.map(idOf), MAX_TRADE_IDS, kestrune.restoreTrades);
      reloadJournal();
      // Each batch answers how many trades it restored. If five were asked for and two batches
      // answer 3 and 1, the sum of 4 falls short, and the bin is read afresh to find those left
      // behind.
      const restored = counts.reduce((sum, count) => sum + count, 0);
      return restored === asked.length ? null : accountsFirst(asked, await kestrune.listDeletedTrades());
    },
    purge: (asked) => inBatches(asked.map(idOf), MAX_TRADE_IDS, kestrune.purgeTrades),
  });
  const count = formatNumber(shown.length);
  // While a search is on, the buttons for all name the number of matches; otherwise undefined lets
  // the card use its own words. The text for an empty list likewise tells an empty bin from a
  // search without matches.
  return (
    <BinCard
      title="Trades"
      bin={bin}
      shown={shown}
      all={isSearching ? { restore: `Restore these ${count}`, remove: `Remove these ${count} for good` } : undefined}
      question={purgeQuestion}
      empty={trades.length === 0 ? 'No deleted trades.' : `No deleted trades match “${search.trim()}”.`}
      keyOf={idOf}
      nameOf={({ entryTime, symbol }) => `${formatDateTime(entryTime)} ${symbol}`}
      rowClass={styles.row}
      row={({ entryTime, symbol, direction, accountName, netPnl }) => (
        <>
          <span>{formatDateTime(entryTime)}</span>
          <b>{symbol}</b>
          <span className={`side ${direction}`}>{sideLabel(direction)}</span>
          <CutText>{accountName}</CutText>
          <span className={`number ${pnlClass(netPnl)}`}>{formatCurrency(netPnl)}</span>
        </>
      )}
    >
      <AllowReimport allow={allowReimport} />
      {trades.length > 0 && (
        <CardLine>
          <SearchField
            label="Search deleted trades"
            placeholder="Search by date, symbol, side, account or P&L…"
            className={styles.search}
            value={search}
            onChange={(text) => {
              setSearch(text);
              // It would ask about trades that are no longer the ones shown.
              bin.ask(null);
            }}
          />
        </CardLine>
      )}
    </BinCard>
  );
}

/**
 * One array shared by all renders: a new one each time would change the memo's dependency while
 * the list has no value.
 */
const NO_TRADES: DeletedTrade[] = [];

/** Why trades that the trader asked back are still in the bin; null when none is. */
function accountsFirst(asked: readonly DeletedTrade[], inBin: readonly DeletedTrade[]): string | null {
  // If trades 1, 2 and 3 were asked back and the bin holds 2, 3 and 8, only the accounts of 2 and
  // 3 count; 8 was not asked for. The set names an account once, however many of its trades are
  // left.
  const left = new Set(inBin.map(idOf));
  const accounts = new Set(asked.filter(({ id }) => left.has(id)).map(({ accountName }) => accountName));
  if (accounts.size === 0) return null;
  const names = [...accounts].join(', ');
  return accounts.size === 1
    ? `The account ${names} is deleted. Restore it first, then its trades.`
    : `The accounts ${names} are deleted. Restore them first, then their trades.`;
}

/**
 * The noun and its pronoun are chosen as a pair, so that both places in the sentence agree in
 * number.
 */
function purgeQuestion({ length }: readonly DeletedTrade[]): string {
  const [what, they] = length === 1 ? ['this trade', 'it'] : [`${formatNumber(length)} trades`, 'them'];
  return `Remove ${what} for good, with their notes, tags, and screenshots? This can't be undone. Kestrune still won't import ${they} again, unless “Allow deleted trades to be imported again” is on when you import from Sierra Chart or re-send.`;
}
