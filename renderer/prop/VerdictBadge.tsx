/*
 * Shows an account's verdict as a badge, taking the words and the colour class from one verdictOf
 * call.
 */
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import { classNames } from '../kit/styles/classNames';
import { verdictOf } from './verdict';

export function VerdictBadge({ report }: { report: PropAccountReport }) {
  const { text, tone } = verdictOf(report);
  return <span className={classNames('badge', tone)}>{text}</span>;
}
