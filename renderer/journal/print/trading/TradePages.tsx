import { Fragment } from 'react';
import { Markup } from '../page/Markup';

type TradePagesProps = {
  /** The boxes, written out. */
  parts: readonly string[];
  /** Whether they hold charts. */
  withPaths: boolean;
};

/** The boxes of all trades, from a new page on. */
export function TradePages({ parts, withPaths }: TradePagesProps) {
  return parts.map((boxes, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a part is told by nothing else, and is drawn once
    <Fragment key={index}>
      {/* Has to be written as `NEXT_PDF_PART`. */}
      {index > 0 && <hr className="next-part" />}
      <section className="trades">
        {index === 0 && <h2>Trades</h2>}
        <Markup>{boxes}</Markup>
        {withPaths && index === parts.length - 1 && <p className="foot">{PATH_NOTE}</p>}
      </section>
    </Fragment>
  ));
}

const PATH_NOTE =
  'The P&L path shows the realized gross P&L after each exit; the dashed lines show how far the trade went against you (MAE) and in your favour (MFE) while it was open.';
