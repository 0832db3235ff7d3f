/*
 * Lays out a daily card as a complete HTML document, from figures that dailyCard has already
 * summed, rounded and ordered. Card writes the header, the net result, the facts and a row for
 * each group, and GroupRow falls back to initials where there is no logo. The class names used
 * here are the ones cardCss styles, so the two change together.
 */
import {
  formatCurrency,
  formatCurrencyWhole,
  formatNumber,
  formatTimestamp,
  plural,
} from '../../../../shared/values/format';
import { longDate } from '../../dateLabels';
import { signed } from '../../signed';
import { cardCss } from './cardCss';
import type { DailyCardData, DailyCardGroup } from './dailyCard';

/**
 * The height is worked out before rendering: two groups and one short remark give 290 + 19 + 2 ×
 * 62 + 20 = 453 pixels. The body hides what overflows, so anything added to the layout needs room
 * in that sum or the last rows are cut off.
 */
type CardProps = { card: DailyCardData; remarks: readonly string[]; height: number };

/** The whole document of a daily card. */
export function Card({ card, remarks, height }: CardProps) {
  const { day, net, balance, accounts, trades, groups } = card;
  const date = longDate(day);
  return (
    <html lang="en">
      <head>
        <meta charSet="utf-8" />
        <title>{`Daily P&L – ${date}`}</title>
        <style>{cardCss(height)}</style>
      </head>
      <body>
        <header>
          <p className="brand">
            <Mark />
            Kestrune
          </p>
          <p className="date">
            {date}
            <small>Created {formatTimestamp(new Date().toISOString())}</small>
          </p>
        </header>
        <h1 className={`net ${tone(net)}`}>
          {signed(net, formatCurrency)}
          {net !== 0 && <i>{net > 0 ? '▲' : '▼'}</i>}
        </h1>
        <p>Daily P&L</p>
        <p className="facts">
          Total balance · <b>{formatCurrencyWhole(balance)}</b>
          <br />
          Across <b>{formatNumber(accounts)}</b> {accounts === 1 ? 'account' : 'accounts'} ·{' '}
          <b>{formatNumber(trades)}</b> {trades === 1 ? 'trade' : 'trades'}
          {remarks.map((remark) => (
            <small key={remark}>{remark}</small>
          ))}
        </p>
        <ul>
          {groups.map((group) => (
            <GroupRow key={`${group.name} ${group.net}`} group={group} />
          ))}
        </ul>
      </body>
    </html>
  );
}

/**
 * The count of simulated accounts is told only when the row is mixed: 1 of 2 reads "1 Sim", 2 of 2
 * just "Sim", and 0 adds nothing.
 */
function GroupRow({ group: { name, net, accounts, simulated, logo } }: { group: DailyCardGroup }) {
  return (
    <li>
      {logo ? <img className="logo" src={logo} alt="" /> : <span className="logo initials">{initials(name)}</span>}
      <span className="name">{name}</span>
      <span className={`amount ${tone(net)}`}>
        {signed(net, formatCurrency)}
        <small>
          {plural(accounts, 'acct')}
          {simulated > 0 && ` · ${simulated < accounts ? `${simulated} ` : ''}Sim`}
        </small>
      </span>
    </li>
  );
}

/** The product's mark. */
function Mark() {
  return (
    <svg width="26" height="22" viewBox="0 0 20 20" fill="none" stroke="#4c8dff" strokeWidth="2.5" aria-hidden="true">
      <path d="M4.5 3v14M10.3 10l5.2 6.6M7 12.4l8.5-9" />
    </svg>
  );
}

/**
 * The result is a class name in cardCss. Zero is a case of its own, matching the heading, which
 * leaves out its arrow then.
 */
function tone(value: number): 'up' | 'down' | 'flat' {
  if (value === 0) return 'flat';
  return value > 0 ? 'up' : 'down';
}

/** Of the first two words. */
export function initials(name: string): string {
  // Spaces at either end make split return empty strings, which would use up one of the two
  // places: " Live-2041 " gives "", "Live-2041" and "".
  const words = name.split(/\s+/).filter((word) => word !== '');
  // Spreading a word takes its first whole code point, so an emoji isn't cut in half. A blank name
  // gives an empty string.
  return words
    .slice(0, 2)
    .map((word) => [...word][0]?.toUpperCase())
    .join('');
}
