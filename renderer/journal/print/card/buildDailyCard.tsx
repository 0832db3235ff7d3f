import { kestrune } from '../../../../bridge/client';
import { loadTrades } from '../../../../bridge/tradeList';
import type { StoredTrade } from '../../../../shared/trades/trade';
import { pageText } from '../page/exportPdf';
import { Card } from './Card';
import { CARD_WIDTH } from './cardCss';
import { dailyCard } from './dailyCard';

export type BuiltDailyCard = { html: string; width: number; height: number; fileName: string };

/** A row of the list with the space below it. */
const ROW = 62;

/** The card of a day, ready to be shown and saved. */
export async function buildDailyCard(day: string, trades: readonly StoredTrade[]): Promise<BuiltDailyCard> {
  const [allTrades, { accounts }, logos] = await Promise.all([
    loadTrades(),
    kestrune.getCommissionSetup(),
    kestrune.getAccountLogos(),
  ]);
  const card = dailyCard(day, trades, allTrades, accounts, logos);
  const height = 290 + ROW * card.groups.length + 20;
  return {
    html: pageText(<Card card={card} height={height} />),
    width: CARD_WIDTH,
    height,
    fileName: `Kestrune daily P&L ${day}.pdf`,
  };
}
