/*
 * Sets the best and worst open results from the trade list beside those from price data, with the
 * pair in use in bold. `excursionSource` decides which pair is bold, while `excursionChoice` holds
 * a choice made for this trade alone. Where there is such a choice, a link clears it over the
 * bridge and puts the answered trade into the journal.
 */
import { kestrune } from '../../../bridge/client';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatCurrency } from '../../../shared/values/format';
import { useJournal } from '../../journal/journal';
import { LinkButton } from '../../kit/buttons/LinkButton';
import styles from './ExcursionRows.module.css';
import { Metric } from './Metric';

/** What each source says the trade's best and worst moments were, and which of them counts. */
export function ExcursionChoice({ trade }: { trade: StoredTrade }) {
  const { replaceTrade } = useJournal();
  const { priceExcursion, hasImportedExcursion, excursionSource, excursionChoice } = trade;
  // An imported pair alone leaves nothing to compare, so the row needs price data to appear.
  if (!priceExcursion) return null;
  const followSetting = async () => {
    // Null drops the trade's own choice; the journal stays as it is when no trade comes back.
    const updated = await kestrune.setExcursionChoice(trade.id, null);
    if (updated) replaceTrade(updated);
  };
  const pair = (label: string, title: string, mfe: number, mae: number, isUsed: boolean) => (
    <span title={title} className={isUsed ? undefined : 'muted'}>
      {isUsed ? <b>{label}</b> : label} {formatCurrency(mfe)} / {formatCurrency(mae)}
    </span>
  );
  return (
    <Metric label="MFE / MAE" hint="Which one is used: Settings → Sierra Chart → MFE / MAE" className={styles.sources}>
      {hasImportedExcursion &&
        pair(
          'List',
          "Sierra Chart's Trades list",
          trade.importedMaxOpenProfit,
          trade.importedMaxOpenLoss,
          excursionSource === 'import',
        )}
      {pair(
        'Price',
        `Price data: ${priceExcursion.file}`,
        priceExcursion.mfe,
        priceExcursion.mae,
        excursionSource === 'price',
      )}
      {excursionChoice !== null && (
        <LinkButton
          title="This trade was given its own choice earlier; use the one in Settings → Sierra Chart → MFE / MAE"
          onClick={followSetting}
        >
          Use the setting
        </LinkButton>
      )}
    </Metric>
  );
}
