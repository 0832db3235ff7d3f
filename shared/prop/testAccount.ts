import type { PropTrade } from '../accounts/accounts';
import { customRules } from './firmPresets';
import type { PropRules } from './propRules';

/** An evaluation of 50,000 with a drawdown of 2,000 and no other rule but those named. */
export function testRules(changes: Partial<PropRules> = {}): PropRules {
  return { ...customRules(50_000), drawdown: 2000, ...changes };
}

/** Of a funded account whose threshold stops at 50,100. */
export function fundedRules(changes: Partial<PropRules> = {}): PropRules {
  return testRules({ phase: 'funded', lockAt: 100, ...changes });
}

export type TestResult = number | ({ net: number; low?: number; high?: number } & Partial<PropTrade>);

/** Trades of one ES from 2 March 2026 on, a list for each day; a bare number is a result without open loss or profit. */
export function testDays(...days: TestResult[][]): PropTrade[] {
  return days.flatMap((results, day) =>
    results.map((result, place) => {
      const { net, low = 0, high = 0, ...fields } = typeof result === 'number' ? { net: result } : result;
      const entryTime = `2026-03-${String(day + 2).padStart(2, '0')}T10:${String(place).padStart(2, '0')}:00`;
      return {
        id: day * 100 + place + 1,
        symbol: 'ES',
        entryTime,
        exitTime: entryTime,
        quantity: 1,
        grossPnl: net,
        commission: 0,
        maxOpenProfit: high,
        maxOpenLoss: low,
        ...fields,
      };
    }),
  );
}
