/*
 * Draws a bar for each day of a period and reports which one was picked. Bars are made from the
 * days in their given order, so a bar's index is also the day's index, both for the tooltip and
 * for the caller.
 */
import { useCallback } from 'react';
import type { PeriodDay } from '../../shared/edge/periodSummaries';
import { formatDay, tradeCount } from '../../shared/values/format';
import { longDate } from '../journal/dateLabels';
import { useResultUnit } from '../journal/resultUnit';
import type { ChartColors } from '../kit/charts/chartColors';
import { bold, chartTip } from '../kit/charts/chartTip';
import { EChart } from '../kit/charts/EChart';
import { barChart } from './barChart';

type DayResultsProps = {
  title: string;
  days: readonly PeriodDay[];
  /**
   * Gets an index into `days` as passed in, so the caller must look it up in that same list.
   */
  onOpen: (place: number) => void;
};

export function DayResults({ title, days, onOpen }: DayResultsProps) {
  const { format, formatShort } = useResultUnit();
  // Kept between renders until the days or the unit's formats change, so that EChart is not handed
  // a new build function each time.
  const build = useCallback(
    (colors: ChartColors) =>
      barChart(colors, {
        bars: days.map(({ day, result }) => ({ label: formatDay(day), result })),
        barMaxWidth: 26,
        formatShort,
        tip(place) {
          const day = days[place];
          return day
            ? chartTip(longDate(day.day), [bold(format(day.result)), ` · ${tradeCount(day.trades.length)}`])
            : '';
        },
      }),
    [days, format, formatShort],
  );
  return (
    <EChart build={build} label={`${title}: result by day`} byColumn onPick={({ dataIndex }) => onOpen(dataIndex)} />
  );
}
