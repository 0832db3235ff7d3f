import type { PostExit } from '../trades/excursions';
import type { Direction, StoredTrade } from '../trades/trade';
import { testTrade } from './testTrade';

type Row = [
  id: number,
  account: string,
  position: [symbol: string, direction: Direction, quantity: number],
  times: [entry: string, exit: string],
  prices: [entry: number, stop: number | null, ...exits: number[]],
  money: [gross: number, commission: number, maxOpenProfit: number, maxOpenLoss: number],
  postExit?: [ticks: number, dollars: number],
];

// A tick is worth $12.50 in ES, $1.25 in MES and $10 in CL. Net result, risk and R stand at the end of each line.
// biome-ignore format: a journal reads best as a table
const ROWS: Row[] = [
  [1, 'Live', ['ES', 'long', 1], ['03T09:35', '03T09:50'], [5000, 4996, 5006], [300, 4, 350, -50], [4, 50]], // 296.00, 200, 1.48
  [2, 'Live', ['ES', 'short', 1], ['03T10:10', '03T10:20'], [5010, 5014, 5014], [-200, 4, 25, -200], [0, 0]], // -204.00, 200, -1.02
  [3, 'Eval', ['MES', 'long', 4], ['03T10:30', '03T11:10'], [5008, 5005.5, 5012, 5010], [60, 5.2, 80, -15]], // 54.80, 50, 1.10
  [4, 'Live', ['ES', 'long', 1], ['03T13:05', '03T13:06'], [5005, 5003, 5005], [0, 4, 50, -25]], // -4.00, 100, -0.04
  [5, 'Live', ['ES', 'long', 1], ['03T18:30', '03T19:00'], [5002, 5000, 5000.5], [-75, 4, 25, -100]], // -79.00, 100, -0.79
  [6, 'Eval', ['MES', 'short', 2], ['04T09:40', '04T09:45'], [4990, null, 4986], [40, 2.6, 50, -10]], // 37.40
  [7, 'Live', ['ES', 'short', 2], ['04T11:00', '04T11:30'], [4988, 4992, 4984, 4990], [100, 8, 400, -100]], // 92.00, 400, 0.23
  [8, 'Live', ['ES', 'long', 1], ['04T14:15', '04T14:40'], [4980, 4978, 4977.5], [-125, 4, 12.5, -125]], // -129.00, 100, -1.29
  [9, 'Live', ['ES', 'long', 1], ['05T03:30', '05T04:10'], [4970, 4966, 4978], [400, 4, 500, -25], [3, 37.5]], // 396.00, 200, 1.98
  [10, 'Eval', ['CL', 'long', 1], ['05T09:50', '05T10:30'], [70, 69.8, 70.35], [350, 4, 400, -60]], // 346.00, 200, 1.73
  [11, 'Live', ['ES', 'short', 1], ['05T12:30', '05T12:45'], [4985, null, 4987], [-100, 4, 50, -125], [10, 125]], // -104.00
  [12, 'Live', ['ES', 'long', 1], ['07T09:31', '07T09:33'], [5020, 5016, 5016], [-200, 4, 0, -200]], // -204.00, 200, -1.02
  [13, 'Live', ['ES', 'long', 1], ['07T09:40', '07T09:58'], [5018, 5014, 5015], [-150, 4, 75, -175]], // -154.00, 200, -0.77
  [14, 'Eval', ['MES', 'short', 4], ['07T10:05', '07T10:20'], [5012, 5014, 5014], [-40, 5.2, 10, -40]], // -45.20, 40, -1.13
  [15, 'Live', ['ES', 'short', 1], ['07T15:10', '07T15:50'], [5010, 5013, 5001], [450, 4, 500, -50], [4, 50]], // 446.00, 150, 2.97
  [16, 'Eval', ['MES', 'long', 2], ['09T19:00', '09T19:30'], [5005, 5003, 5009], [40, 2.6, 50, -5]], // 37.40, 20, 1.87
  [17, 'Live', ['ES', 'long', 1], ['10T10:00', '10T10:25'], [5000, 4997, 4997.5], [-125, 4, 100, -137.5]], // -129.00, 150, -0.86
  [18, 'Eval', ['CL', 'short', 1], ['10T10:00', '10T10:40'], [69, 69.15, 68.9], [100, 4, 150, -40]], // 96.00, 150, 0.64
  [19, 'Eval', ['MES', 'long', 1], ['11T09:45', '11T10:05'], [4990, 4988, 4991], [5, 1.3, 7.5, -2.5]], // 3.70, 10, 0.37
  [20, 'Live', ['ES', 'long', 1], ['11T17:10', '11T17:40'], [4985, 4981, 4983], [-100, 4, 50, -150]], // -104.00, 200, -0.52
];

/**
 * Twenty trades of March 2025, latest first as the page gets them. With trading days that start at 18:00, trade 5
 * belongs to Tuesday the 4th and trade 16, of a Sunday evening, to Monday the 10th.
 */
export const TEST_JOURNAL: readonly StoredTrade[] = ROWS.map(storedTrade).reverse();

function storedTrade([id, account, position, times, prices, money, postExit]: Row): StoredTrade {
  const [symbol, direction, quantity] = position;
  const [entryTime, exitTime] = times.map((time) => `2025-03-${time}:00`);
  const [entryPrice, stopPrice, ...exitPrices] = prices;
  const [grossPnl, commission, maxOpenProfit, maxOpenLoss] = money;
  return testTrade({
    id,
    account,
    symbol,
    direction,
    quantity,
    entryTime,
    exitTime,
    entryPrice,
    stopPrice,
    exitPrice: exitPrices.reduce((sum, price) => sum + price, 0) / exitPrices.length,
    exits: exitPrices.map((price) => ({ quantity: quantity / exitPrices.length, price, time: exitTime ?? '' })),
    grossPnl,
    commission,
    maxOpenProfit,
    maxOpenLoss,
    postExit: postExit ? followed(...postExit) : null,
  });
}

function followed(ticks: number, dollars: number): PostExit {
  return { bestPrice: 0, ticks, dollars, secondsToBest: 60, end: 'cap', until: 0 };
}
