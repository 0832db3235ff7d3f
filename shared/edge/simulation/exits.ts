import type { StoredTrade } from '../../trades/trade';
import { compareText } from '../../values/compareText';

/** In which order the results of trades come in, and which of them each entry looks back on. */
export type Exits = {
  /** Places of the trades, those of each day by themselves, in the order in which their results become known. */
  ended: Int32Array;
  /** For each trade how many of these are known when it is entered. */
  endedBefore: Int32Array;
};

type Timed = Pick<StoredTrade, 'entryTime' | 'exitTime' | 'account'>;

/** Of trades in the order of entry. `days` are equal for trades of one trading day. */
export function exitsOf(trades: readonly Timed[], days: ArrayLike<number>): Exits {
  const ended = new Int32Array(trades.length);
  const endedBefore = new Int32Array(trades.length);
  let count = 0;
  let open: { trade: Timed; place: number }[] = [];
  const end = (left: typeof open) => {
    if (left.length > 1) left.sort((a, b) => compareText(a.trade.exitTime, b.trade.exitTime));
    for (const { place } of left) ended[count++] = place;
  };
  for (const [place, trade] of trades.entries()) {
    // What comes in after the day's last entry counts for no other day.
    const isNewDay = days[place] !== days[place - 1];
    const left: typeof open = [];
    const held: typeof open = [];
    for (const other of open) (isNewDay || hasEnded(other.trade, trade) ? left : held).push(other);
    end(left);
    endedBefore[place] = count;
    held.push({ trade, place });
    open = held;
  }
  end(open);
  return { ended, endedBefore };
}

const TO_THE_SECOND = 19;

/**
 * Whether a trade had ended when another was entered. Within one second, or one minute where a time was typed without
 * seconds, the order isn't told: an account has left its trade before it enters the next one, while a copy in another
 * account was entered along with it.
 */
function hasEnded({ exitTime, account }: Timed, { entryTime, account: entered }: Timed): boolean {
  const told = Math.min(TO_THE_SECOND, exitTime.length, entryTime.length);
  return account === entered ? exitTime.slice(0, told) <= entryTime : exitTime < entryTime.slice(0, told);
}

/** The same for some of the trades alone. */
export function keptExits({ ended, endedBefore }: Exits, places: Int32Array): Exits {
  // Each trade's place among them, from 1; 0 for the others.
  const among = new Int32Array(ended.length);
  const kept = { ended: new Int32Array(places.length), endedBefore: new Int32Array(places.length) };
  let exit = 0;
  let exits = 0;
  // Once more after the last entry, for the results that came in later.
  for (let place = 0; place <= places.length; place += 1) {
    const entry = places[place] ?? ended.length;
    for (const before = endedBefore[entry] ?? ended.length; exit < before; exit += 1) {
      const left = among[ended[exit] ?? 0] ?? 0;
      if (left > 0) kept.ended[exits++] = left - 1;
    }
    if (place === places.length) break;
    among[entry] = place + 1;
    kept.endedBefore[place] = exits;
  }
  return kept;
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
