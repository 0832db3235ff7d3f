import { DAY_MS } from '../../../shared/time/days';
import { instantInZone, localTimeInZone } from '../../../shared/time/zoneTime';
import { LATEST_WRITING_MS } from '../../../shared/trades/excursions';
import { groupBy } from '../../../shared/values/groupBy';
import type { Journal } from '../../store/database';
import { connectionId } from '../../store/journalState';
import { platformZone } from '../../store/platformZone';
import { foldersFound } from '../dataFolders';
import {
  candidateFiles,
  contractKeyOfFile,
  filesOfMonths,
  indexPriceFolders,
  ownMonths,
  type PriceFileIndex,
} from './priceFileIndex';
import { openScid, type ScidFile } from './scidFile';
import { outdatedTrades, type UnfinishedTrade, unfinishedTrades } from './storedExcursions';

/** A trade that is worth another look once one of the files holds it from its entry to the moment. */
type Wait = { id: number; paths: readonly string[]; entryTime: number; moment: number; notBefore: number };

/** What waited at a time, the spans of the price files by path, and the trades that had outdated figures. */
type Holdings = {
  time: number;
  waiting: Set<number>;
  spans: Map<string, NonNullable<ScidFile['span']>>;
  outdated: Set<number>;
};
const NOTHING: Holdings = { time: 0, waiting: new Set(), spans: new Map(), outdated: new Set() };

/** By then the contract has expired, and its files go on no more. */
const CONTRACT_LIFE_MS = 100 * DAY_MS;

/** The earliest entry time on a zone's clock of the trades whose prices may still come. */
export function earliestAwaited(zone: string): string {
  return localTimeInZone(Date.now() - CONTRACT_LIFE_MS, zone);
}

/**
 * Answers at each call the trades of which the price files tell more than at the call before, because one is new or has
 * gone on far enough, and those that came back from the bin with outdated figures. What was there before brings no trade
 * up again: one that has no prices would be read for ever. It starts afresh with another journal, and when another time
 * zone has made trades of other moments.
 */
export function awaitedPrices(journal: Journal): () => Promise<number[]> {
  let before = NOTHING;
  let lookedAt = '';
  return async () => {
    const zone = platformZone(journal);
    const looksAt = `${connectionId(journal)} ${zone}`;
    if (looksAt !== lookedAt) before = NOTHING;
    lookedAt = looksAt;
    const outdated = outdatedTrades(journal);
    const trades = unfinishedTrades(journal, earliestAwaited(zone), zone);
    // Without such trades the folders aren't asked for: their drive may be asleep.
    const index = await indexPriceFolders(trades.length > 0 ? foldersFound(journal) : []);
    const waits = [...groupBy(trades, ({ contract }) => contract).values()].flatMap((group) => waitsOf(group, index));
    const now = {
      time: Date.now(),
      waiting: new Set(waits.map(({ id }) => id)),
      spans: await spansOf(new Set(waits.flatMap(({ paths }) => paths))),
      outdated: new Set(outdated),
    };
    const met = waits.filter((wait) => wait.paths.some((path) => holds(now, path, wait) && !holds(before, path, wait)));
    const restored = outdated.filter((id) => !before.outdated.has(id));
    before = now;
    return [...new Set([...restored, ...met.map(({ id }) => id)])];
  };
}

function holds({ time, waiting, spans }: Holdings, path: string, wait: Wait): boolean {
  const span = spans.get(path);
  if (!span || !waiting.has(wait.id)) return false;
  return span.first <= wait.entryTime && span.last >= wait.moment && time >= wait.notBefore;
}

/** The price files are written some seconds late. */
const FOLLOW_UP_MS = 30_000;

/** What the trades of one contract wait for. */
function waitsOf(trades: readonly UnfinishedTrade[], index: PriceFileIndex): Wait[] {
  const contract = trades[0]?.contract ?? '';
  const months = ownMonths(contract);
  const own = filesOfMonths(index, months);
  const all = candidateFiles(index, { contract });
  return trades.flatMap(({ id, zone, file, checked, openUntil, ...times }) => {
    const [entryTime = 0, exitTime = 0] = [times.entryTime, times.exitTime].map((time) => instantInZone(time, zone));
    const measuring = { id, entryTime, moment: exitTime, notBefore: 0 };
    if (file === null || checked === null) {
      // Once more when a file that ended shortly before the exit can be taken for closed.
      return [0, exitTime + LATEST_WRITING_MS].map((notBefore) => ({ ...measuring, notBefore, paths: all }));
    }

    const month = contractKeyOfFile(file) ?? '';
    const isOwn = months.includes(month);
    // The prices of another month serve until the contract's own are there.
    const waits = isOwn ? [] : [{ ...measuring, paths: own }];
    if (openUntil === null) return waits;
    const until = Date.parse(openUntil);
    const paths = isOwn ? own : filesOfMonths(index, [month]);
    const following = { id, entryTime, moment: Math.min(until, Date.parse(checked)), paths };
    // Once when the tracking is over, if there are new prices, and again when they reach its end. Once more when a file
    // that ended shortly before it can be taken for closed, and another one goes on.
    const looks = [FOLLOW_UP_MS, FOLLOW_UP_MS + LATEST_WRITING_MS];
    return [...waits, ...looks.map((late) => ({ ...following, notBefore: until + late }))];
  });
}

async function spansOf(paths: Iterable<string>): Promise<Holdings['spans']> {
  const spans: Holdings['spans'] = new Map();
  for (const path of paths) {
    // One that is locked or was just removed holds nothing for now.
    const file = await openScid(path).catch(() => undefined);
    if (file?.span) spans.set(path, file.span);
    await file?.handle.close();
  }
  return spans;
}
