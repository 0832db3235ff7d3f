import { wholePercent } from '../../values/format';
import { rText } from '../rTexts';
import type { RiskLimit } from './riskLimit';

/** With the risks as parts of the present one, which serves where that may be any amount: theirs would follow it. */
export function inPresentSize(limit: RiskLimit, presentRisk: number | null): RiskLimit {
  const { balance, reason, riskUnit } = limit;
  if (riskUnit === 'balance' || !presentRisk) return limit;
  const riskText = (share: number) => partText((share * balance) / presentRisk);
  const riskOfTrade = (share: number) => riskText(share).toLowerCase() + (reason ? ` (${reason})` : '');
  return { ...limit, riskUnit: 'size', riskText, riskNote: () => reason ?? '', riskOfTrade, moneyOfTrade: riskOfTrade };
}

function partText(part: number): string {
  const tenths = Math.round(part * 10);
  if (tenths === 5) return 'About half your present size';
  if (tenths === 10) return 'About your present size';
  return `${tenths > 10 ? `${rText(tenths / 10)} times` : `${wholePercent(part)} of`} your present size`;
}
