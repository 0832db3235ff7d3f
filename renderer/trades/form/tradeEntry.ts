import { addDays } from '../../../shared/time/tradingDay';
import {
  buildCoreFields,
  type CoreFields,
  correctedFields,
  type DraftProblems,
  draftProblems,
  type TradeDraft,
} from '../../../shared/trades/draft';
import { initialRisk, stopPriceProblem, targetPriceProblem } from '../../../shared/trades/risk';
import type { JournalChanges, StoredTrade } from '../../../shared/trades/trade';
import { numberRefusal } from '../../../shared/values/numberRefusal';
import { parseAmount, parseNumber } from './boxNumber';
import type { TradeBoxes } from './tradeBoxes';
import { parseTime } from './typedTime';

/** A trade as the journal holds it, with the draft that says the same. */
export type Stored = { trade: StoredTrade; draft: TradeDraft };

/** What would be saved now, or what stands in the way. */
type TradeEntry = { problems: DraftProblems; fields: CoreFields | null };

export function tradeEntry(
  draft: TradeDraft,
  stored: Stored | null,
  deletedAccounts: readonly string[],
  today: string,
): TradeEntry {
  // A trade that came in with what nobody can type, such as a spread bought below zero, is fine as long as it stays so.
  const problems = stored && sameDraft(stored.draft, draft) ? {} : draftProblems(draft, addDays(today, 1));
  const account = draft.account.trim();
  if (deletedAccounts.includes(account)) {
    problems.account = `“${account}” is in Settings → Deleted. Restore it from there.`;
  }
  if (Object.keys(problems).length > 0) return { problems, fields: null };
  return { problems, fields: stored ? correctedFields(stored.trade, draft) : buildCoreFields(draft) };
}

function sameDraft(one: TradeDraft, other: TradeDraft): boolean {
  // Plain JSON writes NaN as null: a text that is no number would pass for an empty box.
  const [first, second] = [one, other].map((draft) =>
    JSON.stringify(draft, (_key, value) => (Number.isNaN(value) ? 'NaN' : value)),
  );
  return first === second;
}

export type FormProblems = DraftProblems &
  Partial<Record<'entryDate' | 'stop' | 'target' | 'risk' | 'commission', string>>;

/** Everything that keeps the form from being saved, by box; `trade` is the one that it was opened with. */
export function formProblems(boxes: TradeBoxes, entry: TradeEntry, trade?: StoredTrade): FormProblems {
  const { entryTime, ...others } = entry.problems;
  const problems: FormProblems = others;
  // Date and time are one to the trade, but two boxes: the wrong one is marked.
  if (entryTime) problems[parseTime(boxes.entryTime) === null ? 'entryTime' : 'entryDate'] = entryTime;
  const [stop, target] = [parseNumber(boxes.stop), parseNumber(boxes.target)];
  if (stop !== (trade?.importedStopPrice ?? null)) {
    const problem = priceProblem(stop, entry.fields, stopPriceProblem);
    if (problem) problems.stop = problem;
  }
  if (target !== (trade?.importedTargetPrice ?? null)) {
    const problem = priceProblem(target, entry.fields, targetPriceProblem);
    if (problem) problems.target = problem;
  }
  const risk = parseAmount(boxes.risk);
  if (risk !== null && !(risk > 0)) problems.risk = 'Enter a dollar amount above zero, or leave empty.';
  const commission = parseAmount(boxes.commission);
  if (commission === null) {
    if (trade) problems.commission = 'Enter the commission (0 for none).';
  } else if (!(commission >= 0)) problems.commission = 'Enter zero or a positive amount.';
  explainTimes(problems, boxes);
  explainNumbers(problems, boxes);
  return problems;
}

/** Says of each refused time how to write it, where one stands there. */
function explainTimes(problems: FormProblems, boxes: TradeBoxes): void {
  const explain = (field: 'entryTime' | 'exits', text: string) => {
    const isUnread = text.trim() !== '' && parseTime(text) === null;
    if (problems[field] && isUnread) problems[field] = 'Write times in 24 hours, as in 14:35:00.';
  };
  explain('entryTime', boxes.entryTime);
  for (const { time } of boxes.exits) explain('exits', time);
}

const PRICES = ['entryPrice', 'stop', 'target'] as const;
const AMOUNTS = ['grossPnl', 'maxOpenProfit', 'maxOpenLoss', 'risk', 'commission'] as const;

/** Says of each refused number how to write it, where only the signs between its digits are wrong. */
function explainNumbers(problems: FormProblems, boxes: TradeBoxes): void {
  const explain = (field: keyof FormProblems, text: string, read: typeof parseNumber) => {
    const problem = problems[field];
    if (problem) problems[field] = numberRefusal(text, read(text), problem);
  };
  for (const { quantity, price } of boxes.exits) {
    explain('exits', quantity, parseNumber);
    explain('exits', price, parseNumber);
  }
  for (const field of PRICES) explain(field, boxes[field], parseNumber);
  for (const field of AMOUNTS) explain(field, boxes[field], parseAmount);
}

function priceProblem(
  price: number | null,
  fields: CoreFields | null,
  problemOf: typeof stopPriceProblem,
): string | null {
  if (price === null) return null;
  if (fields) return problemOf(fields.direction, fields.entryPrice, price);
  return Number.isNaN(price) ? 'Enter a price, or leave empty.' : null;
}

/** The initial risk that counts when none is typed; a refused stop has no part in it. */
export function automaticRisk(boxes: TradeBoxes, entry: TradeEntry, trade?: StoredTrade): number | null {
  if (!entry.fields) return null;
  const typed = formProblems(boxes, entry, trade).stop === undefined ? parseNumber(boxes.stop) : null;
  const stopPrice = typed ?? trade?.importedStopPrice ?? null;
  return initialRisk({ ...entry.fields, stopPrice, riskOverride: null });
}

/** What the form says beside the trade itself; what came with the trade anyway needs no override. */
export function journalChanges(boxes: TradeBoxes, trade?: StoredTrade): JournalChanges {
  const unless = (imported: number | null | undefined, typed: number | null) => (typed === imported ? null : typed);
  return {
    stopOverride: unless(trade?.importedStopPrice, parseNumber(boxes.stop)),
    targetOverride: unless(trade?.importedTargetPrice, parseNumber(boxes.target)),
    riskOverride: parseAmount(boxes.risk),
    commissionOverride: unless(trade?.importedCommission, parseAmount(boxes.commission)),
  };
}
