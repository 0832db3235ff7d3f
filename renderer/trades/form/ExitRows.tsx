/*
 * Draws the table of a trade's exits as part of the trade form. The rows hold no state: every
 * edit, added row or removed row builds a new boxes object and hands it to onChange, and the
 * parent's next render brings it back. Text stays as typed and is parsed here only to decide which
 * boxes to mark after a refused submit.
 */
import { Plus, Trash2 } from 'lucide-react';
import { useRef } from 'react';
import { flushSync } from 'react-dom';
import { isAboveZero } from '../../../shared/values/checks';
import { IconButton } from '../../kit/buttons/IconButton';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { onePress } from '../../kit/buttons/onePress';
import { DateField } from '../../kit/fields/DateField';
import { focusByTab } from '../../kit/focus/focusByTab';
import { parseNumber } from './boxNumber';
import styles from './TradeFormDialog.module.css';
import { addExit, type ExitBoxes, type TradeBoxes } from './tradeBoxes';
import { parseTime } from './typedTime';

/**
 * The error is undefined until the form was refused; its presence alone switches the marks on.
 */
type ExitRowsProps = { boxes: TradeBoxes; onChange: (boxes: TradeBoxes) => void; error: string | undefined };

export function ExitRows({ boxes, onChange, error }: ExitRowsProps) {
  const { exits } = boxes;
  /** Of the row that came last. */
  const newQuantity = useRef<HTMLInputElement>(null);
  // Finds the row by its key, not its place, and leaves the others as they are. A date change also
  // renews followsEntry: it is true when the exit's date equals the entry date and false for
  // another one.
  const change = (key: number, changes: Partial<ExitBoxes>) =>
    onChange({ ...boxes, exits: exits.map((exit) => (exit.key === key ? { ...exit, ...changes } : exit)) });
  const add = () => {
    // flushSync has React draw the new row before this returns. With an ordinary update the ref
    // would still hold an older row's box, or null after a removal, when the focus is moved.
    flushSync(() => onChange(addExit(boxes)));
    // All rows share the one ref, and React sets it when a box is mounted, so right after adding
    // it holds the new row's quantity.
    focusByTab(newQuantity.current);
  };
  // Gives an empty object rather than a false value, so a box that is fine carries no aria-invalid
  // attribute at all.
  const marks = (isFine: boolean) => (error && !isFine ? { 'aria-invalid': true } : {});

  // Labels count the rows by place while React follows them by key: with the first of two removed,
  // Exit 2 is named Exit 1 but keeps its box. The remove button is left out for a single row, so
  // the list can't be emptied here. The error takes the place of the hint and gets the alert role,
  // by which the dialog finds it to scroll to.
  return (
    <section aria-label="Exits" className={styles.exits}>
      <header>
        <span className="muted">Exits</span>
        <LinkButton icon={Plus} onClick={onePress(add)}>
          Add exit
        </LinkButton>
      </header>
      <table>
        <thead>
          <tr>
            <th>Qty</th>
            <th>Price</th>
            <th>Date</th>
            <th>Time</th>
            <th>
              <span className="sr-only">Remove</span>
            </th>
          </tr>
        </thead>
        <tbody>
          {exits.map(({ key, quantity, price, date, time }, row) => (
            <tr key={key}>
              <td>
                <input
                  ref={newQuantity}
                  type="text"
                  autoComplete="off"
                  inputMode="decimal"
                  aria-label={`Exit ${row + 1} quantity`}
                  {...marks(isAboveZero(parseNumber(quantity)))}
                  value={quantity}
                  onChange={(event) => change(key, { quantity: event.target.value })}
                />
              </td>
              <td>
                <input
                  type="text"
                  autoComplete="off"
                  inputMode="decimal"
                  aria-label={`Exit ${row + 1} price`}
                  {...marks(isAboveZero(parseNumber(price)))}
                  value={price}
                  onChange={(event) => change(key, { price: event.target.value })}
                />
              </td>
              <td>
                <DateField
                  aria-label={`Exit ${row + 1} date`}
                  {...marks(date !== '')}
                  value={date}
                  onChange={(typed) => change(key, { date: typed, followsEntry: typed === boxes.entryDate })}
                />
              </td>
              <td>
                <input
                  type="text"
                  autoComplete="off"
                  aria-label={`Exit ${row + 1} time`}
                  {...marks(parseTime(time) !== null)}
                  data-typed-anew
                  placeholder="HH:MM:SS"
                  value={time}
                  onChange={(event) => change(key, { time: event.target.value })}
                />
              </td>
              <td>
                {exits.length > 1 && (
                  <IconButton
                    icon={Trash2}
                    label="Remove this exit"
                    aria-description={`Exit ${row + 1}`}
                    onClick={onePress(() => onChange({ ...boxes, exits: exits.filter((exit) => exit.key !== key) }))}
                  />
                )}
              </td>
            </tr>
          ))}
        </tbody>
      </table>
      <small className={error ? 'small error' : 'muted'} role={error ? 'alert' : undefined}>
        {error ?? 'One row per exit (scale-out). The quantity is the total of the exits.'}
      </small>
    </section>
  );
}
