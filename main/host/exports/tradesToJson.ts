/*
 * Builds the whole export document in memory and returns it as one string. The caller hands over
 * everything, trades, tag lists, screenshots, day records and weekly notes, and nothing is looked
 * up or filtered by day here. Trades and days share the helpers that match carried tags with the
 * tag lists, so both show tags in the order of those lists.
 */
import { ticksPerContract } from '../../../shared/trades/contracts';
import { durationSeconds, initialRisk, netPnl, plannedR, type RMode, rValue } from '../../../shared/trades/risk';
import type { Screenshot } from '../../../shared/trades/screenshots';
import type { SessionRecord, WeeklyNote } from '../../../shared/trades/sessions';
import type { Tag, TagGroup, TagGroupKind } from '../../../shared/trades/tags';
import type { StoredTrade, TradeTag } from '../../../shared/trades/trade';
import { exportedScreenshotName } from '../../screenshots/screenshotFiles';

/**
 * Format and version stand at the head of the document, where a reader can check them before it
 * takes in the rest.
 */
const JSON_EXPORT_FORMAT = 'kestrune-journal-export';
const JSON_EXPORT_VERSION = 1;

/**
 * All of these may be missing: without screenshots each trade gets an empty list, and without
 * sessions or weekly notes their fields are still there as empty lists.
 */
type JsonExportExtras = {
  /** By trade. */
  screenshots?: ReadonlyMap<number, readonly Screenshot[]>;
  /**
   * Written in the order given, those without notes or tags as well.
   */
  sessions?: readonly SessionRecord[];
  weeklyNotes?: readonly WeeklyNote[];
  /**
   * Can be passed in to get the same text on each run; otherwise the moment of the call is used.
   */
  now?: Date;
};

/** The journal's own export: a document that tells by itself how its figures are to be read. */
export function tradesToJson(
  trades: readonly StoredTrade[],
  groups: readonly TagGroup[],
  rMode: RMode,
  { screenshots, sessions = [], weeklyNotes = [], now = new Date() }: JsonExportExtras = {},
): string {
  // The order of the keys is the order in the file, with the notes on how to read the figures
  // ahead of the trades.
  const document = {
    format: JSON_EXPORT_FORMAT,
    version: JSON_EXPORT_VERSION,
    exportedAt: now.toISOString(),
    app: 'Kestrune Trading Journal',
    notes: [
      "Times are the trading platform's clock (no time zone).",
      `Money is in the account currency. R uses the ${rMode} result.`,
      'Screenshot files are named as Data → Export screenshots saves them.',
    ],
    trades: trades.map((trade) => tradeRecord(trade, groups, rMode, screenshots?.get(trade.id) ?? [])),
    sessions: sessions.map(({ day, notes, tags }) => ({
      day,
      notes,
      bias: names(tags, groups, 'bias'),
      checklist: itemsByList(tags, groups, 'session'),
    })),
    weeklyNotes: weeklyNotes.map(({ week, notes }) => ({ week, notes })),
  };
  // JSON.stringify leaves out fields that are undefined and writes NaN or an infinite number as
  // null, so a figure that can't be worked out never makes the document unreadable.
  return `${JSON.stringify(document, null, 2)}\n`;
}

/**
 * Maps a stored trade to the names used in the file, field by field, so a new field of a trade
 * stays out until it is added here. Figures such as netPnl, initialRisk and r are worked out from
 * the trade at this point.
 */
function tradeRecord(
  trade: StoredTrade,
  groups: readonly TagGroup[],
  rMode: RMode,
  screenshots: readonly Screenshot[],
) {
  // When there is no postExit, its own empty value is written in place of the object with the four
  // figures.
  const { postExit, tags } = trade;
  return {
    id: trade.id,
    platform: trade.platform,
    account: trade.account,
    accountName: trade.accountName,
    sim: trade.isSim,
    symbol: trade.symbol,
    contract: trade.contract,
    side: trade.direction,
    quantity: trade.quantity,
    entry: { time: trade.entryTime, price: trade.entryPrice },
    exit: { time: trade.exitTime, price: trade.exitPrice },
    exits: trade.exits.map(({ time, price, quantity }) => ({ time, price, quantity })),
    durationSeconds: durationSeconds(trade),
    ticksPerContract: ticksPerContract(trade),
    grossPnl: trade.grossPnl,
    commission: trade.commission,
    netPnl: netPnl(trade),
    stopPrice: trade.stopPrice,
    targetPrice: trade.targetPrice,
    initialRisk: initialRisk(trade),
    r: rValue(trade, rMode),
    plannedR: plannedR(trade),
    mfe: trade.maxOpenProfit,
    mae: trade.maxOpenLoss,
    postExit: postExit && {
      bestPrice: postExit.bestPrice,
      ticks: postExit.ticks,
      dollars: postExit.dollars,
      secondsToBest: postExit.secondsToBest,
    },
    strategies: names(tags, groups, 'strategy'),
    preTrade: names(tags, groups, 'pretrade'),
    checklist: itemsByList(tags, groups, 'checklist'),
    values: Object.fromEntries(trade.values.map(({ name, value }) => [name, value])),
    notes: trade.journalNote,
    orderNote: trade.note,
    bookmarked: trade.bookmarked,
    screenshots: screenshots.map(({ fileName, caption, capturedAt }) => ({
      file: exportedScreenshotName(fileName),
      caption,
      takenAt: capturedAt,
    })),
  };
}

/**
 * Gives a flat list for the kinds where only the names matter; the name of the list and the score
 * are lost.
 */
function names(carried: readonly TradeTag[], groups: readonly TagGroup[], kind: TagGroupKind): string[] {
  return carriedByList(carried, groups, kind).flatMap(({ items }) => items.map(({ tag }) => tag.name));
}

/**
 * Score and max come together or not at all: only a tag with a gaugeMax has them.
 */
type ExportedItem = { item: string; score?: number; max?: number };

/**
 * Keys the result by the name of the list. With Calm, a gauge up to 5 scored 4, and the plain tag
 * Rested in a list Focus, it gives Focus with Calm at score 4 and max 5, and Rested by name alone.
 */
function itemsByList(
  carried: readonly TradeTag[],
  groups: readonly TagGroup[],
  kind: TagGroupKind,
): Record<string, ExportedItem[]> {
  // Without this filter each list of the kind would show up with an empty array, even where
  // nothing in it was chosen.
  const lists = carriedByList(carried, groups, kind).filter(({ items }) => items.length > 0);
  return Object.fromEntries(
    lists.map(({ list, items }) => [
      list,
      items.map(({ tag, score }) =>
        tag.gaugeMax === null ? { item: tag.name } : { item: tag.name, score: score ?? 0, max: tag.gaugeMax },
      ),
    ]),
  );
}

/**
 * Pairs each carried tag with its score, since the name and gaugeMax come from the tag list and
 * the score from the trade or day.
 */
type CarriedList = { list: string; items: { tag: Tag; score: number | null }[] };

/** In the order of the lists and of the items in them. */
function carriedByList(carried: readonly TradeTag[], groups: readonly TagGroup[], kind: TagGroupKind): CarriedList[] {
  // Looks up scores by tag id, so each list is walked once instead of searching the carried tags
  // for every item.
  const scores = new Map(carried.map(({ tagId, score }) => [tagId, score]));
  return groups
    .filter((group) => group.kind === kind)
    .map(({ name, tags }) => ({
      list: name,
      items: tags.flatMap((tag) => {
        const score = scores.get(tag.id);
        // Only undefined means not carried; null is a carried tag without a score and must stay.
        // An empty array makes flatMap drop the tag.
        return score === undefined ? [] : [{ tag, score }];
      }),
    }));
}
