import { Fragment, useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatExitTime, formatNumber } from '../../../shared/values/format';
import { LinkButton } from '../../kit/buttons/LinkButton';

/** Of a longer list the first few show until it is opened. */
const SHORT = 6;
const FEW = 4;

type ExitFillsProps = { trade: StoredTrade; price: (value: number) => string };

/** Each exit of a trade: contracts and price. Give it the trade's id as its `key`. */
export function ExitFills({ trade: { exits, entryTime }, price }: ExitFillsProps) {
  const [isOpen, setOpen] = useState(exits.length <= SHORT);
  const shown = isOpen ? exits : exits.slice(0, FEW);
  return (
    <>
      {shown.map((exit, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: fills are told apart by their place alone
        <Fragment key={place}>
          {place > 0 && ' / '}
          <span title={formatExitTime(exit.time, entryTime)}>
            {formatNumber(exit.quantity)} × {price(exit.price)}
          </span>
        </Fragment>
      ))}
      {exits.length > SHORT && (
        <>
          {' '}
          <LinkButton aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
            {isOpen ? 'Show fewer' : `Show all ${formatNumber(exits.length)}`}
          </LinkButton>
        </>
      )}
    </>
  );
}
