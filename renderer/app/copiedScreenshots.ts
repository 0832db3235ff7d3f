/*
 * Turns the answer of a screenshot export into the state of a notice, through early returns whose
 * order matters. Cancelled and failed answers leave first, as only a saved one carries the counts.
 */
import type { CopiedScreenshots, ExportOutcome } from '../../bridge/operations';
import { formatNumber, plural } from '../../shared/values/format';
import type { ExportNoticeState } from '../kit/messages/useExportNotice';

/** What to say of a copy of trades' screenshots; nothing when the trader thought better of it. */
export function copiedScreenshots(answer: ExportOutcome<CopiedScreenshots>): ExportNoticeState | undefined {
  if (answer.status === 'cancelled') return undefined;
  if (answer.status === 'failed') return { ok: false, text: answer.message };
  const { count, missing, fileName } = answer;
  // Has to come before the test for `missing === 0`: with both counts at 0 that one would answer
  // "Copied 0 screenshots".
  if (count + missing === 0) return { ok: true, text: 'These trades have no screenshots.' };
  const copied = `Copied ${formatNumber(count)} screenshots to ${fileName}.`;
  if (missing === 0) return { ok: true, text: copied };
  const lost = `${plural(missing, 'screenshot is', 'screenshots are')} missing: see Settings → Screenshots.`;
  return { ok: false, text: count === 0 ? `Nothing was copied. ${lost}` : `${copied} ${lost}` };
}
