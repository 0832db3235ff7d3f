/*
 * Heads the overview with the total result, and sets beside it the return, the average per trade
 * and the win rate against the rate needed to break even. Total, expectancy and win rate follow
 * the page's unit, while the average R is read from the dollar stats in either unit. Between
 * headline and facts stand short notes on what the total leaves out or rests on, each drawn only
 * when it has something to say.
 */
import { memo, useMemo } from 'react';
import { formatR, plural } from '../../../shared/values/format';
import { breakevenLeftOut } from '../../journal/breakevenLeftOut';
import { dashKey } from '../../journal/dashKey';
import { Row } from '../../journal/figures/Row';
import { sourceOfR } from '../../journal/noRisk';
import { pnlClass } from '../../journal/pnlClass';
import { useResultUnit } from '../../journal/resultUnit';
import { signed } from '../../journal/signed';
import { simulatedNote } from '../../journal/simulatedNote';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { classNames } from '../../kit/styles/classNames';
import { breakevenWinRate } from './breakevenWinRate';
import styles from './NetPnlCard.module.css';
import { OverviewCard } from './OverviewCard';
import type { OverviewProps } from './overviewProps';
import { ReturnBadge } from './ReturnBadge';
import { WinRateBar } from './WinRateBar';

export const NetPnlCard = memo(function NetPnlCard({
  trades,
  inDollars,
  inUnit,
  writeTotal,
  balance,
  beforeCommissions,
  ratesDue,
  openAccounts,
}: OverviewProps) {
  const page = useResultUnit();
  const { unit, title, format } = page;
  // Both notes go through the trades, so they are worked out again only when the trades or the
  // page's unit object change.
  const leftOut = useMemo(() => breakevenLeftOut(trades, page), [trades, page]);
  const simulated = useMemo(() => simulatedNote(trades, page), [trades, page]);
  // Average winner and loser are not shown themselves; they go to breakevenWinRate, whose result
  // the bar at the foot sets against the win rate.
  const { netPnl, expectancy, winRate, averageWinner, averageLoser } = inUnit.performance;
  // Null leads to a dash, and the note on where R comes from is then left out too, as there is no
  // figure for it to explain.
  const { averageR } = inDollars.stats;
  const note = returnNote(balance);

  // The return is net result ÷ starting balance, so 1,200 on 40,000 is a share of 0.03. It is
  // drawn only for a start above 0, which keeps the division valid. With a start of exactly 0 a
  // link to the accounts takes its place, and in R the head stays empty.
  return (
    <OverviewCard
      label={title}
      title={title}
      find="Net P&L"
      end={
        <span data-find={dashKey('Return')}>
          {unit === 'dollars' && balance.start > 0 && <ReturnBadge share={balance.net / balance.start} />}
          {unit === 'dollars' && balance.start === 0 && (
            <LinkButton onClick={openAccounts}>Set starting balance</LinkButton>
          )}
        </span>
      }
    >
      <b className={classNames('headline', pnlClass(netPnl))}>{signed(netPnl, writeTotal)}</b>
      {beforeCommissions && (
        <p className="muted small">
          Before commissions <LinkButton onClick={openAccounts}>{ratesDue ? 'Apply rates' : 'Set rates'}</LinkButton>
        </p>
      )}
      {simulated && <p className="muted small">{simulated}</p>}
      {leftOut && <p className="muted small">{leftOut}</p>}
      {note && <p className={classNames('muted small', styles.return)}>{note}</p>}
      <dl className="facts">
        <Row
          label="Expectancy"
          hint="The average result of a trade."
          value={expectancy === null ? '—' : format(expectancy)}
          tone={pnlClass(expectancy ?? 0)}
        />
        <Row
          label="Avg R per trade"
          hint="Average R of the trades that have a stop or risk."
          note={averageR === null ? undefined : (sourceOfR(inDollars.stats) ?? undefined)}
          value={averageR === null ? '—' : formatR(averageR)}
          tone={pnlClass(averageR ?? 0)}
        />
      </dl>
      <WinRateBar winRate={winRate} breakeven={breakevenWinRate(averageWinner, averageLoser)} />
    </OverviewCard>
  );
});

/**
 * Missing balances come first, since they change what the return covers: 3 accounts with 1 missing
 * give the text on the one left out, not the one on combining. With none missing, 3 accounts read
 * as combined, and a single account needs no note.
 */
function returnNote({ accounts, missing }: OverviewProps['balance']): string | null {
  if (missing > 0) {
    return `Return: ${plural(missing, 'account')} without a starting balance left out`;
  }
  return accounts > 1 ? `Return: ${accounts} accounts combined` : null;
}
