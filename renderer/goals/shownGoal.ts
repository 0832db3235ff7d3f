import type { GoalContext } from '../../shared/goals/goalStatus';
import type { Goal } from '../../shared/goals/goals';
import type { StoredTrade } from '../../shared/trades/trade';
import type { ShowTrades } from '../trades/windows/useTradesWindow';

/** What the views of the goal shown in full are drawn from. */
export type ShownGoalProps = {
  goal: Goal;
  /** Of the whole journal. */
  trades: readonly StoredTrade[];
  context: GoalContext;
  show: ShowTrades;
};
