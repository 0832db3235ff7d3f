/*
 * Shows an account's balance, profit, threshold and remaining room as tiles, with one more for the
 * day when status.daily is there. The amounts come from the status, the notes mostly from the
 * rules. Figure is the shared tile, which JourneyStrip uses too.
 */
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import type { DrawdownMode } from '../../../shared/prop/propRules';
import { formatCurrency } from '../../../shared/values/format';
import { type PnlClass, pnlClass } from '../../journal/pnlClass';

/**
 * The Record type makes the compiler ask for a text when a mode is added. A locked threshold takes
 * the static text whatever the account's mode is.
 */
const TRAILS: Record<DrawdownMode, string> = {
  eod: 'Trails closing P&L',
  intraday: 'Trails open profit',
  static: 'Static',
};

/** The account's money, and how far it is from its limits. */
export function KeyFigures({ report: { rules, status } }: { report: PropAccountReport }) {
  const { balance, profit, threshold, room, daily, locked } = status;
  return (
    <dl className="tiles">
      <Figure label="Balance" value={balance} note={rules.payouts.length > 0 ? 'After payouts' : undefined} />
      <Figure label="Profit" value={profit} tone={pnlClass(profit)} />
      <Figure label="Threshold" value={threshold} note={locked ? TRAILS.static : TRAILS[rules.drawdownMode]} />
      <Figure
        label="Total room left"
        value={room}
        tone={spentTone(room)}
        note={`of ${formatCurrency(rules.drawdown)} drawdown`}
      />
      {daily && (
        <Figure
          label="Daily room left"
          value={daily.room}
          tone={spentTone(daily.room)}
          note={`Limit ${formatCurrency(daily.limit)} a day`}
        />
      )}
    </dl>
  );
}

/** A limit with nothing left is told by colour. */
export function spentTone(room: number): PnlClass | undefined {
  // Zero counts as used up: 0 and -50 get the loss colour, 0.01 gets none.
  return room <= 0 ? 'pnl-negative' : undefined;
}

type FigureProps = { label: string; value: number; tone?: PnlClass; note?: string };

/**
 * The value is formatted as currency, so counts and days do not belong here. An empty note adds no
 * line.
 */
export function Figure({ label, value, tone, note }: FigureProps) {
  return (
    <div>
      <dt>{label}</dt>
      <dd className={tone}>{formatCurrency(value)}</dd>
      {note && <dd className="muted small">{note}</dd>}
    </div>
  );
}
