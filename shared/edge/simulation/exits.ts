import type { StoredTrade } from '../../trades/trade';
import { compareText } from '../../values/compareText';

/**
 * In which order the results of trades come in, and which of them each entry looks back on. Within one second the order
 * isn't told: an account has left its trade before it enters the next one, while copies in other accounts come and go
 * along with it.
 */
export type Exits = {
  /** Places of the trades, those of each day by themselves, in the order in which they ended. */
  ended: Int32Array;
  /** For each trade how many of these had ended in an earlier second than it was entered. */
  endedBefore: Int32Array;
  /** Places of the trades that each entry's own account left in that very second, one entry after the other. */
  own: Int32Array;
  /** For each trade where those of its entry end. */
  ownEnds: Int32Array;
};

type Timed = Pick<StoredTrade, 'entryTime' | 'exitTime' | 'account'>;

/** Of trades in the order of entry. `days` are equal for trades of one trading day. */
export function exitsOf(trades: readonly Timed[], days: ArrayLike<number>): Exits {
  const ended = new Int32Array(trades.length);
  const endedBefore = new Int32Array(trades.length);
  const own: number[] = [];
  const ownEnds = new Int32Array(trades.length);
  let count = 0;
  let open: number[] = [];
  const exitOf = (place: number) => trades[place]?.exitTime ?? '';
  const inOrder = (places: number[]) =>
    places.length > 1 ? places.sort((a, b) => compareText(exitOf(a), exitOf(b))) : places;
  const end = (places: number[]) => {
    for (const place of inOrder(places)) ended[count++] = place;
  };
  for (const [place, { entryTime, account }] of trades.entries()) {
    // What comes in after the day's last entry counts for no other day.
    const isNewDay = days[place] !== days[place - 1];
    const before: number[] = [];
    const ownNow: number[] = [];
    const held: number[] = [];
    for (const other of open) {
      const exitTime = exitOf(other);
      const isNow = isSameSecond(exitTime, entryTime);
      if (isNewDay || (exitTime < entryTime && !isNow)) before.push(other);
      else held.push(other);
      if (!isNewDay && isNow && trades[other]?.account === account) ownNow.push(other);
    }
    end(before);
    endedBefore[place] = count;
    own.push(...inOrder(ownNow));
    ownEnds[place] = own.length;
    held.push(place);
    open = held;
  }
  end(open);
  return { ended, endedBefore, own: Int32Array.from(own), ownEnds };
}

const TO_THE_SECOND = 19;

/** Or the same minute, where a time was typed without seconds. */
function isSameSecond(a: string, b: string): boolean {
  const told = Math.min(TO_THE_SECOND, a.length, b.length);
  return a.slice(0, told) === b.slice(0, told);
}

/** The same for some of the trades alone. */
export function keptExits({ ended, endedBefore, own, ownEnds }: Exits, places: Int32Array): Exits {
  // Each trade's place among them, from 1; 0 for the others.
  const among = new Int32Array(ended.length);
  const kept = {
    ended: new Int32Array(places.length),
    endedBefore: new Int32Array(places.length),
    own: new Int32Array(own.length),
    ownEnds: new Int32Array(places.length),
  };
  let exit = 0;
  let exits = 0;
  let owns = 0;
  // Once more after the last entry, for the results that came in later.
  for (let place = 0; place <= places.length; place += 1) {
    const entry = places[place] ?? ended.length;
    for (const before = endedBefore[entry] ?? ended.length; exit < before; exit += 1) {
      const left = among[ended[exit] ?? 0] ?? 0;
      if (left > 0) kept.ended[exits++] = left - 1;
    }
    if (place === places.length) break;
    for (let at = ownEnds[entry - 1] ?? 0; at < (ownEnds[entry] ?? 0); at += 1) {
      const left = among[own[at] ?? 0] ?? 0;
      if (left > 0) kept.own[owns++] = left - 1;
    }
    among[entry] = place + 1;
    kept.endedBefore[place] = exits;
    kept.ownEnds[place] = owns;
  }
  return { ...kept, own: kept.own.subarray(0, owns) };
}

export function markedPlaces(marks: Uint8Array): Int32Array {
  const places = new Int32Array(marks.length);
  let count = 0;
  for (let place = 0; place < marks.length; place += 1) {
    places[count] = place;
    count += marks[place] ?? 0;
  }
  return places.subarray(0, count);
}
