import { kestrune } from '../../../../bridge/client';
import { loadTrades } from '../../../../bridge/tradeList';
import { sumOf } from '../../../../shared/stats/average';
import type { StoredTrade } from '../../../../shared/trades/trade';
import { currentFilter } from '../../filter/useTradeFilter';
import { pageResultUnit } from '../../resultUnit';
import { pageText } from '../page/exportPdf';
import { dayRemarks } from '../page/filterLines';
import { Card } from './Card';
import { CARD_WIDTH } from './cardCss';
import { dailyCard } from './dailyCard';

export type BuiltDailyCard = { html: string; width: number; height: number; fileName: string };

/** A row of the list with the space below it. */
const ROW = 62;
/** A line of a remark, and how many characters surely fit into it. */
const LINE = 19;
const LINE_LENGTH = 60;

/** The card of a day, ready to be shown and saved. */
export async function buildDailyCard(day: string, trades: readonly StoredTrade[]): Promise<BuiltDailyCard> {
  const [allTrades, { accounts }, logos, tagGroups] = await Promise.all([
    loadTrades(),
    kestrune.getCommissionSetup(),
    kestrune.getAccountLogos(),
    kestrune.listTagGroups(),
  ]);
  const card = dailyCard(day, trades, allTrades, accounts, logos);
  const remarks = dayRemarks(day, trades, currentFilter(), allTrades, tagGroups, pageResultUnit('dollars', 'net'));
  const lines = sumOf(remarks.map(({ length }) => Math.ceil(length / LINE_LENGTH)));
  const height = 290 + LINE * lines + ROW * card.groups.length + 20;
  return {
    html: pageText(<Card card={card} remarks={remarks} height={height} />),
    width: CARD_WIDTH,
    height,
    fileName: `Kestrune daily P&L ${day}.pdf`,
  };
}
