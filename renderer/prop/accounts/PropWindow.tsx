/*
 * Shows one account's report in a popup and lets the user step to its neighbours in order. The two
 * steps are worked out once and go both to the popup and to the buttons handed to the card, so
 * both stop at the same ends. The caller holds the current account and learns of a step through
 * onShow.
 */
import { ChevronLeft, ChevronRight, X } from 'lucide-react';
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { IconButton } from '../../kit/buttons/IconButton';
import { CalendarPopup } from '../../kit/dialogs/CalendarPopup';
import { PropCard, type PropCardActions } from '../report/PropCard';

type PropWindowProps = PropCardActions & {
  /** The accounts that can be stepped through, the current one among them. */
  order: readonly PropAccountReport[];
  current: PropAccountReport;
  onShow: (report: PropAccountReport) => void;
  onClose: () => void;
};

/** One account's report over the page. */
export function PropWindow({ order, current, onShow, onClose, ...card }: PropWindowProps) {
  // Compares by identity, so current must be the very object in order; an equal copy would give -1
  // and a counter that starts at 0.
  const place = order.indexOf(current);
  // A missing neighbour yields undefined instead of a function, which is what disables the button.
  // At place 0, order[-1] is undefined, so there is no previous account.
  const stepTo = (report: PropAccountReport | undefined) => report && (() => onShow(report));
  const previous = stepTo(order[place - 1]);
  const next = stepTo(order[place + 1]);
  return (
    <CalendarPopup label={current.displayName} narrow ownSteps onClose={onClose} onPrevious={previous} onNext={next}>
      <PropCard
        {...card}
        report={current}
        variant="whole"
        actions={
          <>
            <hr className="upright" />
            {order.length > 1 && (
              <>
                <IconButton
                  icon={ChevronLeft}
                  label="Previous account"
                  title="Previous account (←)"
                  disabled={!previous}
                  onClick={previous}
                />
                <span className="muted small">
                  {place + 1} of {order.length}
                </span>
                <IconButton
                  icon={ChevronRight}
                  label="Next account"
                  title="Next account (→)"
                  disabled={!next}
                  onClick={next}
                />
              </>
            )}
            <IconButton icon={X} label="Close" title="Close (Esc)" onClick={onClose} />
          </>
        }
      />
    </CalendarPopup>
  );
}
