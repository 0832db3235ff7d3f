/*
 * Checks which weekday group is picked as best and, where none is, the reason given. Only reliable
 * groups with an average above 0 can win, and among them the highest score decides.
 */
import { expect, it } from 'vitest';
import { bestOfEach } from './bestOfEach';
import type { EdgeGroup } from './edgeGroups';
import { testGroup } from './plan/testGroup';

const few = { reliable: false, thin: 'fewTrades' } as const;
const oneYear = { reliable: false, thin: 'oneYear' } as const;

// Tuesday wins with score 2 over an average of 5 with score 1; Friday's score of 4 doesn't help,
// as its average is -3.
it.each<{ name: string; groups: Partial<EdgeGroup>[]; best?: string; lacks?: string }>([
  {
    name: 'the surest of those that gained',
    groups: [
      { average: 5, score: 1 },
      { key: 'Tuesday', average: 3, score: 2 },
      { key: 'Friday', average: -3, score: 4 },
    ],
    best: 'Tuesday',
  },
  { name: 'none of too few trades', groups: [{ average: 5, ...few }], lacks: 'trades' },
  { name: 'none of one year alone', groups: [{ average: 5, ...oneYear }, few], lacks: 'years' },
  { name: 'none where only one year gained', groups: [{ average: -5 }, { average: 5, ...oneYear }], lacks: 'years' },
  { name: 'none where one year alone made nothing', groups: [{ average: -5, ...oneYear }, few], lacks: 'gain' },
  { name: 'none where enough trades made nothing', groups: [{ average: -5 }, { average: 0 }, few], lacks: 'gain' },
])('picks $name', ({ groups, best, lacks }) => {
  // Without dimensions there is no strategy entry, so weekday comes first.
  const [weekday] = bestOfEach([], new Map([['weekday', groups.map(testGroup)]]), []);
  expect(weekday?.best?.key).toBe(best);
  if (lacks) expect(weekday?.lacks).toBe(lacks);
});
