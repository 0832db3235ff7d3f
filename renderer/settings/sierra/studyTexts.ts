import type { ResendState } from '../../../shared/settings/study';
import { formatTimestamp, plural, tradeCount } from '../../../shared/values/format';

/** How long before `now`, in ms, the time was. */
export function ago(time: string, now: number): string {
  const seconds = Math.max(0, Math.round((now - Date.parse(time)) / 1000));
  if (Number.isNaN(seconds)) return '—';
  if (seconds < 60) return `${seconds} s ago`;
  return seconds < 3600 ? `${Math.round(seconds / 60)} min ago` : formatTimestamp(time);
}

/** How far the charts have come with sending their trades again, or what came of it. */
export function resendText({ asked, answered, added, done, outdated }: ResendState): string {
  if (!done) return `Asked ${plural(asked, 'chart')}… ${answered} answered so far.`;
  if (asked === 0) return 'No chart was running the study.';
  const brought = added === 0 ? 'no trades were missing' : `${tradeCount(added)} added`;
  if (answered >= asked) return `Re-sent: ${brought}.`;
  const reason = outdated > 0 ? 'its study is older than 1.2.0 and needs updating' : 'it may have been closed';
  return `${plural(asked - answered, 'chart')} didn't answer (${reason}); ${brought}.`;
}
