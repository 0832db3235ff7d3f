import { MAX_RATE } from '../../../shared/accounts/commissions';
import { parseRate } from '../../../shared/accounts/rateTexts';
import type { AutoImportSettings } from '../../../shared/settings/autoImport';
import type { TradingDaySettings } from '../../../shared/time/tradingDay';
import { formatCurrency } from '../../../shared/values/format';

/** When a trading day starts, by each way of counting that the setup offers. */
export const DAY_CHOICES = {
  local: { startMinute: 0, startZone: 'platform' },
  futures: { startMinute: 18 * 60, startZone: 'market' },
} as const satisfies Record<string, Partial<TradingDaySettings>>;

export type DayChoice = keyof typeof DAY_CHOICES;

export function dayChoiceOf({ startMinute, startZone }: TradingDaySettings): DayChoice {
  const { futures } = DAY_CHOICES;
  return startZone === futures.startZone && startMinute === futures.startMinute ? 'futures' : 'local';
}

/** The commission that a text means: null for none, undefined for what can't be taken. */
export function readDefaultRate(text: string): number | null | undefined {
  const rate = parseRate(text);
  return rate === MAX_RATE ? undefined : rate;
}

type Chosen = {
  day: TradingDaySettings;
  defaultRate: number | null;
  folder: AutoImportSettings['folder'];
  watch: boolean;
};

/** What the program will do, as the last step tells it. */
export function setupSummary({ day, defaultRate, folder, watch }: Chosen): readonly (readonly [string, string])[] {
  return [
    ['Days:', dayChoiceOf(day) === 'futures' ? 'the futures trading day (18:00 New York)' : 'the date on your trades'],
    [
      'Commission:',
      defaultRate === null ? 'as imported' : `${formatCurrency(defaultRate)} per contract when a trade has none`,
    ],
    [
      'Auto-import:',
      folder !== null && watch ? 'on, asking before each import' : 'off (Data → Import Trades list… any time)',
    ],
  ];
}
