/*
 * Lets the trader enter or correct a trade in one dialog. The boxes hold what is typed, as text;
 * each render turns them into a draft and the draft into an entry, which feeds the result preview
 * and the automatic risk. Submitting checks the boxes and the entry, shows the problems found, and
 * saves only when there are none. The trade, the day and the boxes of the opening are kept apart
 * from the live ones, so that later renders don't shift what the form is measured by.
 */
import { useEffect, useId, useRef, useState } from 'react';
import { isoDay } from '../../../shared/time/tradingDay';
import { PC_ZONE, wallMs } from '../../../shared/time/zoneTime';
import { FUTURES_CONTRACTS, priceDecimals } from '../../../shared/trades/contracts';
import { symbolOf } from '../../../shared/trades/draft';
import type { Direction, StoredTrade } from '../../../shared/trades/trade';
import { formatCurrency, formatPrice } from '../../../shared/values/format';
import { type AccountChoice, useAccountChoices } from '../../journal/accountChoices';
import { Button } from '../../kit/buttons/Button';
import { Segmented, type SegmentedOption } from '../../kit/choices/Segmented';
import { Dialog } from '../../kit/dialogs/Dialog';
import { useBrowserList } from '../../kit/fields/browserList';
import { DateField } from '../../kit/fields/DateField';
import { FormField } from '../../kit/fields/FormField';
import { FormFields } from '../../kit/fields/FormFields';
import { startHere } from '../../kit/focus/startHere';
import { parseAmount } from './boxNumber';
import { ExitRows } from './ExitRows';
import { NumberField, TextField } from './TextField';
import styles from './TradeFormDialog.module.css';
import { TradeResult } from './TradeResult';
import { boxesOf, draftFrom, emptyBoxes, setEntryDate, type TradeBoxes } from './tradeBoxes';
import { automaticRisk, type FormProblems, formProblems, journalChanges, tradeEntry } from './tradeEntry';
import { useAccountNames } from './useAccountNames';
import { useTradeSaving } from './useTradeSaving';

type TradeFormDialogProps = {
  /** The trade to correct; without it a new one is added. */
  trade?: StoredTrade;
  onSaved: (trade: StoredTrade) => void;
  onClose: () => void;
};

const DIRECTIONS: readonly SegmentedOption<Direction>[] = [
  { value: 'long', label: 'Long' },
  { value: 'short', label: 'Short' },
];

/** Adds a trade by hand, or corrects one. */
export function TradeFormDialog({ trade: given, onSaved, onClose }: TradeFormDialogProps) {
  const accounts = useAccountChoices();
  // Saving hands the page a new record of the trade, but the form is measured by what it opened with.
  const [trade] = useState(given);
  // Read once, so a form left open past midnight keeps the day it was opened on.
  const [today] = useState(() => isoDay(wallMs(Date.now(), PC_ZONE)));
  // The initializer runs on the first render only: accounts that load later don't fill the account
  // box, which then stays empty.
  const [boxes, setBoxes] = useState(() => (trade ? boxesOf(trade) : emptyBoxes(accounts[0]?.name ?? '', today)));
  // The same object as the first boxes, and hasWork compares by identity. A letter typed and
  // deleted again still counts as work, because set makes a new object.
  const [opened] = useState(boxes);
  // The problems of the last submit, not of the current text: a corrected box keeps its message
  // until the next one.
  const [shown, setShown] = useState<FormProblems>({});
  // The draft, the help and the account check go by the live names; the deleted ones are passed to
  // tradeEntry as well.
  const names = useAccountNames(accounts);
  const saving = useTradeSaving({
    opened: trade ? { trade, draft: draftFrom(boxes, accounts) } : null,
    onSaved,
    onClose,
  });
  // The Edited badge and the reset button go by this record, because trade stays as it was at the
  // opening.
  const { stored } = saving;
  const id = useId();
  // A list is found by its id in the whole page, so the prefix keeps two forms from sharing one.
  const [accountList, symbolList] = [`${id}-accounts`, `${id}-symbols`];

  // Limits the search for an alert to the form's own fields. The first one in page order is
  // brought into view, and without one nothing moves.
  const body = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each refused press shows its reasons anew
  useEffect(() => {
    // In a low window they may stand above the button that was pressed.
    body.current?.querySelector('[role=alert]')?.scrollIntoView({ block: 'center' });
  }, [shown]);

  // From here each step needs the one before: draft, then entry, then risk. They are worked out at
  // each render, so the preview follows the typing.
  const draft = draftFrom(boxes, names.live);
  const entry = tradeEntry(draft, stored, names.deleted, today);
  const { symbol, known } = symbolOf(boxes.symbol);
  // Shown only as the placeholder of the risk box and never written into it, so an empty box still
  // means that nothing was typed.
  const risk = automaticRisk(boxes, entry, trade);
  /** What an emptied box leaves in force. */
  const imported = (price: number | null | undefined, otherwise: string) => {
    // The loose comparison catches both undefined, when a new trade is added, and null, when the
    // trade came without that price. A price of 0 would still be shown.
    if (price == null) return { placeholder: 'Not set', help: otherwise };
    // The decimals follow the symbol in the box, so typing another one can change how the imported
    // price is written.
    const text = formatPrice(price, priceDecimals(symbol));
    return { placeholder: text, help: `From Sierra Chart: ${text}.` };
  };
  // An empty box never counts as an account, even if one is stored under an empty name.
  const hasAccount = draft.account !== '' && names.live.some(({ name }) => name === draft.account);
  // The flag is true until the box holds a live account; for the symbols, until the typed one is
  // known.
  const offeredAccounts = useBrowserList(accountList, !hasAccount);
  const offeredSymbols = useBrowserList(symbolList, !known);
  // An empty symbol doesn't ask for a result yet, an unknown one does. The extra field takes 4
  // columns and narrows MFE and MAE from 6 to 4, so the row adds up to 12 either way.
  const needsResult = symbol !== '' && !known;
  // TypeScript narrows the constant trade wherever this flag is tested, which the uses of trade.id
  // and trade.importedCommission below rely on.
  const isEdit = trade !== undefined;

  // Spreads the boxes of this render, so two calls in one event would lose the first change; pass
  // both changes in one call.
  const set = (changes: Partial<TradeBoxes>) => setBoxes({ ...boxes, ...changes });
  const submit = () => {
    // Drops a second submit while a save is under way, which could otherwise add the same trade
    // twice.
    if (saving.saving) return;
    const problems = formProblems(boxes, entry, trade);
    // Set even when nothing is wrong, to clear the old messages. The effect above runs by the
    // object's identity, so it needs a new one from each check to scroll again.
    setShown(problems);
    // Any key stops the save, so formProblems has to leave a fine field out rather than set it to
    // undefined. The promise isn't awaited here; a failure reaches the dialog through
    // saving.failed.
    if (Object.keys(problems).length === 0) void saving.save(draft, journalChanges(boxes, trade));
  };

  // Most fields merge one change through set, but the entry date and the exit rows replace the
  // whole boxes object. The account box takes the first focus for a new trade only. Accounts with
  // an empty name are left out of the suggestions.
  return (
    <Dialog
      title={isEdit ? 'Edit trade' : 'Add trade'}
      badge={stored?.trade.edited ? 'Edited' : null}
      className={styles.dialog}
      onClose={onClose}
      hasWork={boxes !== opened}
      onSubmit={submit}
      error={saving.failed ? "Couldn't save the trade. Please try again." : null}
      answers={
        <>
          {isEdit && stored?.trade.edited && (
            <Button
              kind="quiet"
              className={styles.reset}
              title="Put back the account, symbol, prices, times, exits, P&L, MFE and MAE as imported"
              disabled={saving.saving}
              onClick={() => void saving.reset(trade.id)}
            >
              Reset to imported
            </Button>
          )}
          <Button onClick={onClose}>Cancel</Button>
          <Button kind="primary" type="submit" disabled={saving.saving}>
            {saving.saving ? 'Saving…' : isEdit ? 'Save' : 'Add trade'}
          </Button>
        </>
      }
    >
      <div ref={body} spellCheck={false}>
        <p className="muted">{subtitle(trade)}</p>

        <FormFields>
          <TextField
            label="Account"
            span={4}
            help={knownAs(boxes.account, names.live)}
            list={offeredAccounts}
            ref={isEdit ? undefined : startHere}
            error={shown.account}
            value={boxes.account}
            onChange={(account) => set({ account })}
          />
          <TextField
            label="Symbol"
            span={4}
            help="e.g. MES or MESU6"
            list={offeredSymbols}
            error={shown.symbol}
            className={styles.symbol}
            value={boxes.symbol}
            onChange={(typed) => set({ symbol: typed })}
          />
          <FormField group label="Side" span={4}>
            {() => (
              <Segmented
                label="Side"
                options={DIRECTIONS}
                value={boxes.direction}
                onChange={(direction) => set({ direction })}
              />
            )}
          </FormField>
          <FormField label="Entry date" span={4} error={shown.entryDate}>
            {(marks) => (
              <DateField {...marks} value={boxes.entryDate} onChange={(date) => setBoxes(setEntryDate(boxes, date))} />
            )}
          </FormField>
          <TextField
            label="Entry time"
            span={4}
            help="24-hour, e.g. 09:30:15"
            placeholder="HH:MM:SS"
            error={shown.entryTime}
            value={boxes.entryTime}
            onChange={(entryTime) => set({ entryTime })}
          />
          <NumberField
            label="Entry price"
            span={4}
            error={shown.entryPrice}
            value={boxes.entryPrice}
            onChange={(entryPrice) => set({ entryPrice })}
          />
        </FormFields>
        <ExitRows boxes={boxes} onChange={setBoxes} error={shown.exits} />
        <TradeResult fields={entry.fields} commission={parseAmount(boxes.commission)} />

        <FormFields>
          {needsResult && (
            <NumberField
              label="P&L before commissions ($)"
              span={4}
              help="This symbol's contract size isn't known, so type the result."
              error={shown.grossPnl}
              value={boxes.grossPnl}
              onChange={(grossPnl) => set({ grossPnl })}
            />
          )}
          <NumberField
            label="MFE ($)"
            span={needsResult ? 4 : 6}
            help="Best open profit. Empty: the trade's own profit."
            error={shown.maxOpenProfit}
            value={boxes.maxOpenProfit}
            onChange={(maxOpenProfit) => set({ maxOpenProfit })}
          />
          <NumberField
            label="MAE ($)"
            span={needsResult ? 4 : 6}
            help="How far it went against you. Empty: the trade's own loss."
            error={shown.maxOpenLoss}
            value={boxes.maxOpenLoss}
            onChange={(maxOpenLoss) => set({ maxOpenLoss })}
          />
          <NumberField
            label="Stop price"
            span={3}
            {...imported(trade?.importedStopPrice, 'Where your stop was when you entered.')}
            error={shown.stop}
            value={boxes.stop}
            onChange={(stop) => set({ stop })}
          />
          <NumberField
            label="Target price"
            span={3}
            {...imported(trade?.importedTargetPrice, 'Where you planned to take profit.')}
            error={shown.target}
            value={boxes.target}
            onChange={(target) => set({ target })}
          />
          <NumberField
            label="Initial risk ($)"
            span={3}
            placeholder={risk === null ? 'Not set' : `Auto: ${formatCurrency(risk)}`}
            help="Takes priority over the stop."
            error={shown.risk}
            value={boxes.risk}
            onChange={(typed) => set({ risk: typed })}
          />
          <NumberField
            label="Commission ($)"
            span={3}
            placeholder={isEdit ? undefined : 'From your rates'}
            help={
              isEdit
                ? `Without your edit: ${formatCurrency(trade.importedCommission)}.`
                : 'Empty: from your commission rates.'
            }
            error={shown.commission}
            value={boxes.commission}
            onChange={(commission) => set({ commission })}
          />
        </FormFields>
      </div>
      <datalist id={accountList}>
        {accounts
          .filter(({ name }) => name !== '')
          .map(({ name, displayName }) => (
            <option key={name} value={name} label={displayName === name ? undefined : displayName} />
          ))}
      </datalist>
      <datalist id={symbolList}>
        {FUTURES_CONTRACTS.map(({ root, name }) => (
          <option key={root} value={root} label={name} />
        ))}
      </datalist>
    </Dialog>
  );
}

/** The trader's own name of an account that the box names as the platform does. */
function knownAs(typed: string, accounts: readonly AccountChoice[]): string | undefined {
  // Spaces around the name are ignored, but the letters must match in case.
  const account = accounts.find(({ name }) => name === typed.trim());
  // Undefined when both names are the same, so the help doesn't repeat what the box already says.
  return account && account.displayName !== account.name ? account.displayName : undefined;
}

function subtitle(trade: StoredTrade | undefined): string {
  if (!trade) return 'Times are in your platform’s clock, like imported trades.';
  return trade.platform === 'manual'
    ? 'Added by hand.'
    : 'Imported from Sierra Chart. Your changes are kept even if you import the same trades again.';
}
