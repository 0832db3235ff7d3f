import { formatPercent, plural, tradeCount } from '../../values/format';
import type { EdgeGroup } from '../edgeGroups';
import { CHOICE_LABEL, type Choice, NEXT_CHOICE } from './choices';

/** What a group's switch does. */
export function choiceTitle(choice: Choice): string {
  return `${CHOICE_LABEL[choice]} in the plan. Click for ${CHOICE_LABEL[NEXT_CHOICE[choice]]}.`;
}

/** Stands in place of the switch while a group has trades of too few weeks. */
export function fewWeeksText({ weeks, needed }: NonNullable<EdgeGroup['fewWeeks']>): { label: string; title: string } {
  return {
    label: `${weeks} of ${needed} wks`,
    title: `From ${plural(weeks, 'different week')}: a weekday needs ${needed} before the plan can focus on or avoid it.`,
  };
}

/** The figures of a combination that is being put together; undefined until every part has a group. */
export function comboLine(group: EdgeGroup | undefined, minTrades: number, format: (result: number) => string): string {
  if (!group) return 'Choose a group in each breakdown to see its figures.';
  const { trades, winRate, average, thin } = group;
  if (trades.length === 0) return 'No trades in this combination in this view.';
  const won = winRate === null ? '—' : formatPercent(winRate);
  const figures = `${tradeCount(trades.length)} · ${won} win rate · ${format(average ?? 0)} a trade`;
  if (thin === 'fewTrades') return `${figures} · fewer than ${minTrades} trades, so expect little from it`;
  return thin ? `${figures} · mostly one year, not yet a seasonal pattern` : figures;
}
