import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { DEFAULT_AUTO_IMPORT } from '../../../shared/settings/autoImport';
import { DEFAULT_TRADING_DAY, type TradingDaySettings } from '../../../shared/time/tradingDay';
import { useJournal } from '../../journal/journal';
import { useLoaded } from '../../kit/background/useLoaded';
import { useSettingsRecord } from '../../kit/preferences/useSettingsRecord';
import { commissionRecord } from '../accounts/commissionRecord';
import { dayChange, tradingDayRecord } from '../general/dayRecords';
import { useTradesListImport } from '../import/useTradesListImport';
import { readDefaultRate, withRecommendedDay } from './setupChoices';
import { type SetupStep, STEPS } from './setupSteps';

/**
 * The steps of the setup and what is chosen in them. Each choice is saved when its step is left forwards, into the
 * settings that the journal answered; of settings that it never answered, nothing is overwritten.
 */
export function useSetup() {
  const { reloadJournal } = useJournal();
  const [place, setPlace] = useState(0);
  const [saving, setSaving] = useState(false);
  const step: SetupStep = STEPS[place] ?? 'done';

  const storedDay = useSettingsRecord(tradingDayRecord, reloadJournal);
  const isFirst = useLoaded(kestrune.isSetupDone, []).value === false;
  const [chosenDay, setChosenDay] = useState<Partial<TradingDaySettings>>({});
  const dayEdits = isFirst && storedDay.value ? withRecommendedDay(storedDay.value, chosenDay) : chosenDay;
  const day = { ...DEFAULT_TRADING_DAY, ...storedDay.value, ...dayEdits };

  const commissions = useSettingsRecord(commissionRecord, reloadJournal);
  const [typedRate, setTypedRate] = useState<string | null>(null);
  const storedRate = commissions.value?.settings.defaultRate ?? null;
  const rateText = typedRate ?? `${storedRate ?? ''}`;
  const rate = readDefaultRate(rateText);

  const watched = useLoaded(kestrune.getAutoImport, []);
  const autoImport = watched.value?.settings ?? DEFAULT_AUTO_IMPORT;
  // Asked apart, and once: an import of the setup itself names a folder, too.
  const wasSwitchedOff = useLoaded(isSwitchedOff, []).value === true;
  const [chosenWatch, setWatch] = useState<boolean | null>(null);
  const watch = chosenWatch ?? !wasSwitchedOff;
  // The file's folder is the watched one from now on.
  const tradesList = useTradesListImport(watched.reload);

  const save: Partial<Record<SetupStep, () => Promise<void>>> = {
    days: () => storedDay.set(dayEdits),
    commissions: () =>
      commissions.change((now) =>
        typedRate === null ? now : { ...now, settings: { ...now.settings, defaultRate: rate ?? null } },
      ),
    async autoImport() {
      if (autoImport.folder !== null) watched.setValue(await kestrune.setAutoImportEnabled(watch));
    },
  };

  return {
    step,
    place,
    saving,
    day,
    setDay: (fields: Partial<TradingDaySettings>) => setChosenDay((now) => ({ ...now, ...fields })),
    rateText,
    setRateText: setTypedRate,
    isRateRefused: rate === undefined,
    tradesList,
    autoImport,
    watch,
    setWatch,
    async chooseFolder() {
      const state = await kestrune.chooseAutoImportFolder();
      if (state !== null) watched.setValue(state);
    },
    /** What the journal holds now, for the last step. */
    chosen: { day: storedDay.value ?? DEFAULT_TRADING_DAY, defaultRate: storedRate, autoImport },
    back: () => setPlace(place - 1),
    async next() {
      setSaving(true);
      try {
        await save[step]?.();
        // The trader reads first why his time zone was refused.
        if (dayChange.shown().message === null) setPlace(place + 1);
      } finally {
        setSaving(false);
      }
    },
  };
}

/** Without a folder nobody has decided on it yet. */
async function isSwitchedOff(): Promise<boolean> {
  const { settings } = await kestrune.getAutoImport();
  return settings.folder !== null && !settings.enabled;
}
