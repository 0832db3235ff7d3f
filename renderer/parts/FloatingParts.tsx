/*
 * Shows samples of a dropdown, a form dialog, a calendar pop-up, notices, a question and empty
 * states. The `open` state names which of the form, the pop-up and the two notices is on view, so
 * opening one replaces another, and their close handlers set it back to null. The form keeps its
 * fields in state of its own and reports back only through `onClose`; what is typed there is
 * passed to nobody.
 */
import { FunnelX, TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../kit/buttons/Button';
import { Segmented } from '../kit/choices/Segmented';
import { CalendarPopup } from '../kit/dialogs/CalendarPopup';
import { Dialog } from '../kit/dialogs/Dialog';
import { Question } from '../kit/dialogs/Question';
import { FormField } from '../kit/fields/FormField';
import { FormFields } from '../kit/fields/FormFields';
import { startHere } from '../kit/focus/startHere';
import { Dropdown } from '../kit/menus/Dropdown';
import { DropdownOption } from '../kit/menus/DropdownOption';
import { EmptyState } from '../kit/messages/EmptyState';
import { Notice } from '../kit/messages/Notice';
import { Part } from './Part';
import styles from './PartsPage.module.css';

/**
 * The first entry stands for no narrowing: the dropdown is marked active for any side other than
 * `SIDES[0]`. With 'Long only' as the starting side it is active from the first render.
 */
const SIDES = ['Long & short', 'Long only', 'Short only'];

export function FloatingParts() {
  const [side, setSide] = useState('Long only');
  // One value instead of four flags, so two of these can't be open together. The form is mounted
  // anew each time it opens, which is why its fields start empty again.
  const [open, setOpen] = useState<'form' | 'popup' | 'notice' | 'failure' | null>(null);
  // The question above uses this too, for its answer and its cancel. It is rendered whatever
  // `open` holds, so answering it leaves it in place and deletes nothing.
  const close = () => setOpen(null);
  return (
    <>
      <Part title="What floats">
        <Dropdown label={side} active={side !== SIDES[0]}>
          {(closeMenu) =>
            SIDES.map((option) => (
              <DropdownOption
                key={option}
                selected={option === side}
                onSelect={() => {
                  setSide(option);
                  closeMenu();
                }}
              >
                {option}
              </DropdownOption>
            ))
          }
        </Dropdown>
        <Button onClick={() => setOpen('form')}>Open form</Button>
        <Button onClick={() => setOpen('popup')}>Open pop-up</Button>
        <Button onClick={() => setOpen('notice')}>Show notice</Button>
        <Button onClick={() => setOpen('failure')}>Show failure</Button>
        <Question answer="Delete" onAnswer={close} onCancel={close}>
          Delete 3 trades? You can restore them from Settings → Deleted.
        </Question>
      </Part>
      <Part title="In place of a page">
        <EmptyState icon={FunnelX} title="No trades match these filters" className={styles.narrow}>
          Widen the date range or remove a filter.
        </EmptyState>
        <EmptyState icon={TriangleAlert} title="This page hit a problem" failed className={styles.narrow}>
          Your trades are safe. Try another page, or restart the app.
        </EmptyState>
      </Part>
      {open === 'form' && <Form onClose={close} />}
      {open === 'popup' && (
        <CalendarPopup label="Pop-up" onClose={close} onNext={close}>
          <p>The content of the pop-up.</p>
        </CalendarPopup>
      )}
      {open === 'notice' && (
        <Notice ok goesAfter={4000} onClose={close}>
          Saved 40 trades to Trades June 2026.csv.
        </Notice>
      )}
      {open === 'failure' && (
        <Notice ok={false} onClose={close}>
          The file could not be saved. Check that it is not open in another program.
        </Notice>
      )}
    </>
  );
}

/**
 * Submitting a blank name keeps the dialog open and only sets `tried`; any other name closes it.
 * The field shows the precise error while the dialog adds a general one, both from the same
 * `error`. The note is an uncontrolled input, so its text is never read here.
 */
function Form({ onClose }: { onClose: () => void }) {
  const [name, setName] = useState('');
  const [side, setSide] = useState('Long');
  const [tried, setTried] = useState(false);
  // Worked out on each render rather than stored: after a failed submit, '' or '  ' gives the
  // message, typing 'A' clears it at once, and emptying the field brings it back, since `tried`
  // stays true until the form unmounts.
  const error = tried && name.trim() === '' ? 'Enter a name.' : null;
  return (
    <Dialog
      title="Add value"
      onClose={onClose}
      onSubmit={() => (name.trim() === '' ? setTried(true) : onClose())}
      error={error && 'The value was not added.'}
      answers={
        <>
          <Button onClick={onClose}>Cancel</Button>
          <Button kind="primary" type="submit">
            Add
          </Button>
        </>
      }
    >
      <FormFields>
        <FormField label="Name" span={6} error={error} help="As in your order notes.">
          {(marks) => (
            <input
              {...marks}
              ref={startHere}
              type="text"
              value={name}
              onChange={(event) => setName(event.target.value)}
            />
          )}
        </FormField>
        <FormField label="Side" span={6} group>
          {() => (
            <Segmented
              label="Side"
              options={['Long', 'Short'].map((label) => ({ value: label, label }))}
              value={side}
              onChange={setSide}
            />
          )}
        </FormField>
        <FormField label="Note">{(marks) => <input {...marks} type="text" />}</FormField>
      </FormFields>
    </Dialog>
  );
}
