import { draftOf, symbolOf, type TradeDraft } from '../../../shared/trades/draft';
import type { Direction, StoredTrade } from '../../../shared/trades/trade';
import type { AccountChoice } from '../../journal/accountChoices';
import { parseAmount, parseNumber, writeNumber } from './boxNumber';
import { datePart, joinTime, timePart } from './typedTime';

export type ExitBoxes = {
  key: number;
  quantity: string;
  price: string;
  date: string;
  time: string;
  /** Its date goes along with the entry's until the trader types another one for it. */
  followsEntry: boolean;
};

/** What stands in the boxes of the trade form, as typed. */
export type TradeBoxes = {
  account: string;
  symbol: string;
  direction: Direction;
  entryDate: string;
  entryTime: string;
  entryPrice: string;
  exits: ExitBoxes[];
  grossPnl: string;
  maxOpenProfit: string;
  maxOpenLoss: string;
  stop: string;
  target: string;
  risk: string;
  commission: string;
};

export function emptyBoxes(account: string, today: string): TradeBoxes {
  return {
    account,
    symbol: '',
    direction: 'long',
    entryDate: today,
    entryTime: '',
    entryPrice: '',
    exits: [emptyExit(0, today)],
    grossPnl: '',
    maxOpenProfit: '',
    maxOpenLoss: '',
    stop: '',
    target: '',
    risk: '',
    commission: '',
  };
}

function emptyExit(key: number, date: string, followsEntry = true): ExitBoxes {
  return { key, quantity: '1', price: '', date, time: '', followsEntry };
}

export function boxesOf(trade: StoredTrade): TradeBoxes {
  const { account, symbol, direction, entryTime, entryPrice, exits, ...amounts } = draftOf(trade);
  const entryDate = datePart(entryTime);
  return {
    account,
    symbol,
    direction,
    entryDate,
    entryTime: timePart(entryTime),
    entryPrice: writeNumber(entryPrice),
    exits: exits.map(({ quantity, price, time }, key) => ({
      key,
      quantity: writeNumber(quantity),
      price: writeNumber(price),
      date: datePart(time),
      time: timePart(time),
      followsEntry: datePart(time) === entryDate,
    })),
    grossPnl: writeNumber(amounts.grossPnl),
    maxOpenProfit: writeNumber(amounts.maxOpenProfit),
    maxOpenLoss: writeNumber(amounts.maxOpenLoss && Math.abs(amounts.maxOpenLoss)),
    stop: writeNumber(trade.stopPrice),
    target: writeNumber(trade.targetPrice),
    risk: writeNumber(trade.riskOverride),
    commission: writeNumber(trade.commission),
  };
}

export function addExit(boxes: TradeBoxes): TradeBoxes {
  const key = Math.max(-1, ...boxes.exits.map((exit) => exit.key)) + 1;
  // The exits of a position held for days mostly fall on one of them.
  const { date, followsEntry } = boxes.exits.at(-1) ?? { date: boxes.entryDate };
  return { ...boxes, exits: [...boxes.exits, emptyExit(key, date, followsEntry)] };
}

export function setEntryDate(boxes: TradeBoxes, date: string): TradeBoxes {
  const exits = boxes.exits.map((exit) => (exit.followsEntry ? { ...exit, date } : exit));
  return { ...boxes, entryDate: date, exits };
}

/** What the boxes say, with NaN where a text is no number. */
export function draftFrom(boxes: TradeBoxes, accounts: readonly AccountChoice[]): TradeDraft {
  const loss = parseAmount(boxes.maxOpenLoss);
  return {
    account: accountNamed(boxes.account, accounts),
    symbol: boxes.symbol.toUpperCase(),
    direction: boxes.direction,
    entryTime: joinTime(boxes.entryDate, boxes.entryTime),
    entryPrice: parseNumber(boxes.entryPrice) ?? Number.NaN,
    exits: boxes.exits.map(({ quantity, price, date, time }) => ({
      quantity: parseNumber(quantity) ?? Number.NaN,
      price: parseNumber(price) ?? Number.NaN,
      time: joinTime(date, time),
    })),
    grossPnl: symbolOf(boxes.symbol).known ? null : parseAmount(boxes.grossPnl),
    maxOpenProfit: parseAmount(boxes.maxOpenProfit),
    // Typed as a distance, with or without a sign; 0 must not become -0, which is written differently.
    maxOpenLoss: loss && -Math.abs(loss),
  };
}

/** The platform's name of the account meant: traders know it by the name that they gave it. */
function accountNamed(typed: string, accounts: readonly AccountChoice[]): string {
  const name = typed.trim();
  if (accounts.some((account) => account.name === name)) return name;
  const isMeant = (text: string) => text.toLowerCase() === name.toLowerCase();
  return accounts.find((account) => isMeant(account.name) || isMeant(account.displayName))?.name ?? typed;
}
