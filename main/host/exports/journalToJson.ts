/*
 * Writes the chosen trades as one JSON document in pieces, so that a large journal never has to be
 * turned into text in one go. Trades go first, and while they are written their trading days are
 * collected; these days then decide which day records and weekly notes follow. The field helpers
 * begin their own lines but add no commas between fields, so the commas and the outer braces are
 * placed here. Tag lists are read once and give the order in which tags appear in both trades and
 * days.
 */
import { entryDay } from '../../../shared/time/tradingDay';
import { weekKeyOf } from '../../../shared/time/weeks';
import { ticksPerContract } from '../../../shared/trades/contracts';
import { type ExportRequest, JSON_EXPORT_FORMAT } from '../../../shared/trades/exports';
import { durationSeconds, initialRisk, netPnl, plannedR, type RMode, rValue } from '../../../shared/trades/risk';
import type { Screenshot } from '../../../shared/trades/screenshots';
import type { SessionRecord } from '../../../shared/trades/sessions';
import type { Tag, TagGroup, TagGroupKind } from '../../../shared/trades/tags';
import type { StoredTrade, TradeTag } from '../../../shared/trades/trade';
import { shownValue } from '../../../shared/values/money';
import { partsOf } from '../../../shared/values/partsOf';
import { exportedScreenshotName } from '../../screenshots/screenshotFiles';
import type { Journal } from '../../store/database';
import { listScreenshots } from '../../store/screenshots';
import { getSession } from '../../store/sessionRecords';
import { listTagGroups } from '../../store/tags/tagLists';
import { listWeeklyNotes } from '../../store/weeklyNotes';
import { type ExportText, tradesInParts } from './exportText';
import { jsonField, jsonList } from './jsonText';

/**
 * Written into the document next to the format name, so that a reader can tell which layout it
 * has.
 */
const JSON_EXPORT_VERSION = 1;

/** Days are fewer than trades, and have more to them. */
const DAYS_PART = 100;

/**
 * The chosen trades with the day records and weekly notes of their trading days: a document that tells by itself how its
 * figures are to be read.
 */
export function* journalToJson(journal: Journal, { tradeIds, rMode }: ExportRequest, now = new Date()): ExportText {
  const groups = listTagGroups(journal);
  // The fields appear in the file in the order they have here.
  const head = {
    format: JSON_EXPORT_FORMAT,
    version: JSON_EXPORT_VERSION,
    exportedAt: now.toISOString(),
    app: 'Kestrune Trading Journal',
    notes: [
      "Times are the trading platform's clock (no time zone).",
      `Money is in the account currency. R uses the ${rMode} result.`,
      'Screenshot files are named as Data → Export screenshots saves them.',
    ],
  };
  // The comma at the end belongs to the list of trades that follows.
  yield `{${Object.entries(head)
    .map(([name, value]) => jsonField(name, value))
    .join(',')},`;

  // Both this count and the set of days are filled as a side effect of writing the trades, and are
  // complete only when that list has been used up.
  let count = 0;
  const tradingDays = new Set<string>();
  function* tradeRecords() {
    for (const trades of tradesInParts(journal, tradeIds)) {
      count += trades.length;
      // Many trades share a day; the set keeps it once, so its record is read and written once.
      for (const trade of trades) tradingDays.add(entryDay(trade));
      yield trades.map((trade) => tradeRecord(trade, groups, rMode, screenshotsOf(journal, trade)));
    }
  }
  // Runs the inner generator to its end. The days are read right after, so moving the sessions
  // ahead of the trades would leave them empty.
  yield* jsonList('trades', tradeRecords());
  yield ',';

  // Trades come in the order of the ids, which need not follow time, so the days are sorted as
  // text.
  const days = [...tradingDays].sort();
  function* sessionRecords() {
    for (const part of partsOf(days, DAYS_PART)) {
      const sessions = part.map((day) => getSession(journal, day));
      // A part in which no day has content gives an empty list, which jsonList passes over without
      // a stray comma.
      yield sessions.filter(hasContent).map((session) => sessionRecord(session, groups));
    }
  }
  yield* jsonList('sessions', sessionRecords());

  // Days of the same week give the same key, so five trading days from Monday to Friday ask for
  // one weekly note.
  const weeks = new Set(days.map((day) => weekKeyOf(day)));
  const notes = listWeeklyNotes(journal).filter(({ week }) => weeks.has(week));
  // Picks the two fields by name, so others that a stored note may carry stay out of the file. The
  // last braces close the document.
  yield `,${jsonField(
    'weeklyNotes',
    notes.map(({ week, notes }) => ({ week, notes })),
  )}\n}\n`;
  // Counts the trades that were read, which can be fewer than the ids asked for.
  return count;
}

/**
 * The count kept with the trade saves a query for each trade without screenshots.
 */
function screenshotsOf(journal: Journal, { id, screenshotCount }: StoredTrade): Screenshot[] {
  return screenshotCount > 0 ? listScreenshots(journal, { tradeId: id }) : [];
}

/**
 * Notes of blanks alone count as none, but one tag is enough to keep the day.
 */
function hasContent({ notes, tags }: SessionRecord): boolean {
  return notes.trim() !== '' || tags.length > 0;
}

function sessionRecord({ day, notes, tags }: SessionRecord, groups: readonly TagGroup[]) {
  return { day, notes, bias: names(tags, groups, 'bias'), checklist: itemsByList(tags, groups, 'session') };
}

/**
 * The field names are the file's own and differ from the stored ones: journalNote becomes notes,
 * note becomes orderNote, maxOpenProfit becomes mfe. Renaming a key here changes the exported
 * format.
 */
function tradeRecord(
  trade: StoredTrade,
  groups: readonly TagGroup[],
  rMode: RMode,
  screenshots: readonly Screenshot[],
) {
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
    r: shownValue(rValue(trade, rMode)),
    plannedR: shownValue(plannedR(trade)),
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
 * Flattens the lists of one kind to bare tag names; scores are dropped.
 */
function names(carried: readonly TradeTag[], groups: readonly TagGroup[], kind: TagGroupKind): string[] {
  return carriedByList(carried, groups, kind).flatMap(({ items }) => items.map(({ tag }) => tag.name));
}

type ExportedItem = { item: string; score?: number; max?: number };

/**
 * Lists in which the trade or day carries nothing are left out. A gauge up to 5 scored 4 gives
 * score 4 and max 5, one without a score gives score 0, and a plain tag gives its name alone.
 */
function itemsByList(
  carried: readonly TradeTag[],
  groups: readonly TagGroup[],
  kind: TagGroupKind,
): Record<string, ExportedItem[]> {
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
 * A null score means that the tag is carried without one.
 */
type CarriedList = { list: string; items: { tag: Tag; score: number | null }[] };

/** In the order of the lists and of the items in them. */
function carriedByList(carried: readonly TradeTag[], groups: readonly TagGroup[], kind: TagGroupKind): CarriedList[] {
  const scores = new Map(carried.map(({ tagId, score }) => [tagId, score]));
  return groups
    .filter((group) => group.kind === kind)
    .map(({ name, tags }) => ({
      list: name,
      items: tags.flatMap((tag) => {
        // Undefined means that the tag isn't carried at all. A test for truth would also drop tags
        // whose score is null or 0.
        const score = scores.get(tag.id);
        return score === undefined ? [] : [{ tag, score }];
      }),
    }));
}
