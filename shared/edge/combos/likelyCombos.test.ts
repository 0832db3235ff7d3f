/*
 * Checks the combination search against a slow search that counts each set among all trades, and
 * checks `customCombo` on a few fixed cases. Trades carry their keys in the note, so a test spells
 * out its groups as plain words. `searched` runs the search both whole and in three parts, so each
 * test that calls it also checks that the joined parts give the same result. Expected lists depend
 * on order, since equal scores are ranked by which set the trades show first.
 */
import { describe, expect, it } from 'vitest';
import { testTrade } from '../../stats/testTrade';
import { netPnl } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import { atOnce } from '../../values/inParts';
import { seededRandom } from '../../values/seededRandom';
import type { Dimension } from '../dimension';
import type { EdgeGroup } from '../edgeGroups';
import type { ComboPart } from './comboParts';
import { comboTable, withoutCombos } from './comboTable';
import { customCombo } from './customCombo';
import { joinLikely, likelyCombos } from './likelyCombos';

/** A trade's keys stand in its note, one word for each dimension and several with a "+". */
const DIMENSIONS: Dimension[] = ['a', 'b', 'c', 'd'].map((id, place) => ({
  id,
  title: id.toUpperCase(),
  // The position of a word decides its dimension, and an empty word gives no key: "x  p May", with
  // two spaces, has x in a, nothing in b, p in c and May in d.
  keysOf: ({ note }) => (note.split(' ')[place] ?? '').split('+').filter((key) => key !== ''),
  seasonal: id === 'd',
  combines: (key) => key !== 'Calm',
  // Sets with Long may still be found as losses, but they don't count as avoidable.
  suggests: (key) => key !== 'Long',
}));

function trade(id: number, note: string, grossPnl: number, year = '2024'): StoredTrade {
  return testTrade({ id, note, grossPnl, entryTime: `${year}-05-06T10:00:00` });
}

function searched(trades: readonly StoredTrade[], minTrades: number, most?: number) {
  // Hasty is shut out here by the predicate, Calm by `combines` of its dimension, so both ways of
  // excluding a key are covered.
  const table = withoutCombos(atOnce(comboTable(trades, DIMENSIONS, netPnl)), DIMENSIONS, ({ key }) => key === 'Hasty');
  const parts = [0, 1, 2].map((at) => likelyCombos({ table, minTrades, part: { at, of: 3 } }, most));
  const whole = likelyCombos({ table, minTrades }, most);
  expect(joinLikely(parts, table, most)).toEqual(whole);
  const { wins, losses, avoidable } = whole;
  const named = (found: typeof wins) =>
    found.map(({ keys, trades }) => ({ key: keys.map((key) => table.keys[key]?.key).join(' · '), trades }));
  return { wins: named(wins), losses: named(losses), avoidable: named(avoidable) };
}

/** Every set of two and three keys in the order in which the trades show them, each looked up among all trades. */
function byHand(trades: readonly StoredTrade[], minTrades: number): EdgeGroup[] {
  // A map keeps the order of insertion, so the sets stay in the order in which the trades first
  // show them. `extend` stores a pair before it goes on to the triples that start with it.
  const sets = new Map<string, ComboPart[]>();
  const extend = (own: ComboPart[], parts: ComboPart[]) => {
    for (const [place, part] of own.entries()) {
      // `partsOf` lists keys dimension by dimension, so a second key of a dimension already used
      // can only clash with the last part.
      if (part.dimension === parts.at(-1)?.dimension) continue;
      const next = [...parts, part];
      const name = JSON.stringify(next);
      if (!sets.has(name)) sets.set(name, next);
      if (next.length < 3) extend(own.slice(place + 1), next);
    }
  };
  for (const trade of trades) extend(partsOf(trade), []);

  const countOf = (parts: ComboPart[]) =>
    trades.filter((trade) => {
      const own = partsOf(trade).map(({ key }) => key);
      return parts.every(({ key }) => own.includes(key));
    }).length;
  // A set stays only if dropping any one part would leave more trades. Single keys are in the map
  // too; they fall out because `customCombo` gives undefined for fewer than two parts.
  return [...sets.values()]
    .filter((parts) => parts.every((part) => countOf(parts.filter((other) => other !== part)) > countOf(parts)))
    .flatMap((parts) => customCombo(trades, DIMENSIONS, parts, netPnl, minTrades) ?? [])
    .filter(({ reliable }) => reliable);
}

function partsOf(trade: StoredTrade): ComboPart[] {
  return DIMENSIONS.flatMap(({ id, keysOf }) => keysOf(trade).map((key) => ({ dimension: id, key })));
}

it('finds the sets that a search by hand finds, in its order', () => {
  const random = seededRandom(5);
  // "x+y" and "y+x" hold the same keys in a different order, which matters for ties. "constructor"
  // is also a property that plain objects inherit, so a lookup by key in such an object would go
  // wrong.
  const pick = (...keys: string[]) => keys[Math.floor(random() * keys.length)] ?? '';
  const trades = Array.from({ length: 150 }, (_, place) => {
    const note = [
      pick('x', 'y', 'x+y', 'y+x'),
      pick('v', 'w', 'constructor', ''),
      pick('p', 'q', 'r'),
      pick('May', 'June'),
    ];
    return trade(place + 1, note.join(' '), random() < 0.4 ? 150 : -100, pick('2023', '2024'));
  });
  const groups = byHand(trades, 4);
  // The sort is stable: sets of equal score keep the order in which `byHand` found them. Ids start
  // at 1, so `id - 1` is the trade's place.
  const likely = (sign: number) =>
    groups
      .filter(({ score, total }) => score * sign >= 1 && total * sign > 0)
      .sort((a, b) => sign * (b.score - a.score))
      .map(({ key, trades }) => ({ key, trades: trades.map(({ id }) => id - 1) }));
  // With 8 or fewer wins, the check of the default limit below would not show that anything is cut
  // off.
  expect(likely(1).length).toBeGreaterThan(8);
  expect(searched(trades, 4, 100)).toEqual({ wins: likely(1), losses: likely(-1), avoidable: likely(-1) });
  expect(searched(trades, 4).wins).toEqual(likely(1).slice(0, 8));
});

describe('a combination', () => {
  // Of 18 trades 6 win, so the usual win rate is one third. Monday with NY wins 6 of 6.
  const trades = [...Array(6).keys()].flatMap((id) => [
    trade(3 * id, 'Monday Long NY May', 100),
    trade(3 * id + 1, 'Monday Long London May', -100),
    trade(3 * id + 2, 'Friday Short NY June', -100),
  ]);

  // Monday, Long and the two together each have the same 12 trades, so that pair drops out, and
  // adding Long to Monday · NY leaves the same 6. NY with May also wins 6 of 6, but all its trades
  // are of 2024.
  it('needs every part to cut trades away, and a season two years', () => {
    // All Monday trades are long and of one May; NY makes the difference.
    expect(searched(trades, 3).wins.map(({ key }) => key)).toEqual(['Monday · NY', 'Long · NY']);
  });

  it.each(['Calm', 'Hasty'])('is not made of %s, which tells nothing', (key) => {
    const renamed = trades.map((trade) => ({ ...trade, note: trade.note.replace('Long', key) }));
    expect(searched(renamed, 3).wins.map(({ key }) => key)).toEqual(['Monday · NY']);
  });

  it('that loses is told apart where a plan may not leave it out by itself', () => {
    const { losses, avoidable } = searched(
      trades.map((trade) => ({ ...trade, grossPnl: -trade.grossPnl })),
      3,
    );
    expect([losses, avoidable].map((found) => found.map(({ key }) => key))).toEqual([
      ['Monday · NY', 'Long · NY'],
      ['Monday · NY'],
    ]);
  });

  it.each([
    {
      parts: ['c:NY', 'a:Monday'],
      expected: { dimension: 'combo:a+c', key: 'Monday · NY', score: 3.46, reliable: true },
    },
    { parts: ['a:Monday', 'd:May'], expected: { dimensionTitle: 'A · D', reliable: false, thin: 'oneYear' } },
    { parts: ['a:Friday', 'b:Long'], expected: { trades: [], winRate: null, score: 0, thin: 'fewTrades' } },
    { parts: ['a:Monday', 'a:Friday'], expected: undefined },
    { parts: ['a:Monday', 'gone:Long'], expected: undefined },
    { parts: ['a:Monday'], expected: undefined },
  ])('of $parts put together by hand', ({ parts, expected }) => {
    // Unlike the search, `customCombo` still gives a group for sets that are thin or cut nothing
    // away: Monday with May has the same 12 trades as Monday alone.
    const named = parts.map((part) => ({ dimension: part.split(':')[0] ?? '', key: part.split(':')[1] ?? '' }));
    const group = customCombo(trades, DIMENSIONS, named, netPnl, 3);
    if (expected) expect(group).toMatchObject(expected);
    else expect(group).toBeUndefined();
  });
});
