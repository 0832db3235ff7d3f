import { MAX_RATE } from '../../../shared/accounts/commissions';
import { parseRate } from '../../../shared/accounts/rateTexts';
import type { AutoImportSettings } from '../../../shared/settings/autoImport';
import { DAY_CHOICES, type DayChoice, isSameStart, recommendedDay } from '../../../shared/time/dayChoices';
import { platformZoneOf, type TradingDaySettings } from '../../../shared/time/tradingDay';
import { PC_ZONE } from '../../../shared/time/zoneTime';
import { formatCurrency } from '../../../shared/values/format';

export function dayChoiceOf(day: TradingDaySettings): DayChoice {
  return isSameStart(day, DAY_CHOICES.futures) ? 'futures' : 'local';
}

/** What is recommended on the platform's clock. */
export function recommendedFor(day: TradingDaySettings): DayChoice {
  return recommendedDay(platformZoneOf(day, PC_ZONE));
}

/** The edits of the first setup: while nothing else was chosen, the recommendation for an edited zone is among them. */
export function withRecommendedDay(
  stored: TradingDaySettings,
  edits: Partial<TradingDaySettings>,
): Partial<TradingDaySettings> {
  const isChosen = !isSameStart(stored, DAY_CHOICES[recommendedFor(stored)]);
  return isChosen ? edits : { ...DAY_CHOICES[recommendedFor({ ...stored, ...edits })], ...edits };
}

/** The commission that a text means: null for none, undefined for what can't be taken. */
export function readDefaultRate(text: string): number | null | undefined {
  const rate = parseRate(text);
  return rate === MAX_RATE ? undefined : rate;
}

type Chosen = {
  day: TradingDaySettings;
  defaultRate: number | null;
  autoImport: AutoImportSettings;
};

/** What the program will do, as the last step tells it. */
export function setupSummary({ day, defaultRate, autoImport }: Chosen): readonly (readonly [string, string])[] {
  return [
    ['Days:', dayChoiceOf(day) === 'futures' ? 'the futures trading day (18:00 New York)' : 'the date on your trades'],
    [
      'Commission:',
      defaultRate === null ? 'as imported' : `${formatCurrency(defaultRate)} per contract when a trade has none`,
    ],
    ['Auto-import:', autoImportText(autoImport)],
  ];
}

function autoImportText({ enabled, folder, confirm }: AutoImportSettings): string {
  if (!enabled || folder === null) return 'off (Data → Import Trades list… any time)';
  return confirm ? 'on, asking before each import' : 'on, importing straight away';
}
