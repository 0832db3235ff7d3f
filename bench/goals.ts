import { goalProgress } from '../shared/goals/goalProgress';
import type { GoalContext } from '../shared/goals/goalStatus';
import { GOAL_TYPES, type Goal, MAX_GOALS } from '../shared/goals/goals';
import type { StoredTrade } from '../shared/trades/trade';

const TODAY = '2025-11-20';
const CONTEXT: GoalContext = {
  today: TODAY,
  weekStart: 'monday',
  rMode: 'net',
  checklists: [],
  diaryDays: new Set(),
  propEvents: [],
};

/** As many goals as there can be, of every kind; every third looks at a whole year. */
const GOALS = Array.from(
  { length: MAX_GOALS },
  (_, place): Goal => ({
    id: String(place),
    title: 'Goal',
    type: GOAL_TYPES[place % GOAL_TYPES.length] ?? 'profit',
    period: place % 3 === 0 ? 'year' : 'month',
    target: 50,
    unit: 'dollars',
    accounts: [],
    start: '2016-01-01',
    warn: true,
    repeat: true,
  }),
);

/** What the goals page works out after each change of a trade, which brings a new list. */
export function measureGoals(trades: readonly StoredTrade[]) {
  const changed = [...trades];
  return GOALS.map((goal) => goalProgress(goal, changed, CONTEXT));
}
