import { compareText } from '../values/compareText';
import { type CommissionPreset, type CommissionSettings, ownRates, type RateMap, rateIn } from './commissions';

/** Sets or, with null, removes the rate of a symbol, for one account or for all of them when `account` is null. */
export function setRate(
  settings: CommissionSettings,
  account: string | null,
  symbol: string,
  rate: number | null,
): CommissionSettings {
  if (account === null) return { ...settings, symbolRates: withRate(settings.symbolRates, symbol, rate) };
  const rates = withRate(ownRates(settings, account), symbol, rate);
  return { ...settings, accountRates: withAccountRates(settings.accountRates, account, rates) };
}

/** The rate that a map still holds for a symbol whose own entry is left out: that of a contract's product. */
export function rateWithoutOwn(rates: RateMap, symbol: string): number | undefined {
  return rateIn(withRate(rates, symbol, null), symbol);
}

/** Copies a preset's rates into an account, or takes off again those that are still the preset's. */
export function setPresetAccount(
  settings: CommissionSettings,
  id: string,
  account: string,
  ticked: boolean,
): CommissionSettings {
  const preset = settings.presets.find((other) => other.id === id);
  if (!preset || preset.accounts.includes(account) === ticked) return settings;
  const accounts = ticked
    ? [...preset.accounts, account].sort(compareText)
    : preset.accounts.filter((name) => name !== account);
  const presets = replacePreset(settings.presets, { ...preset, accounts });

  let rates = ownRates(settings, account);
  if (ticked) {
    for (const [symbol, rate] of Object.entries(preset.rates)) rates = withRate(rates, symbol, rate);
  } else {
    rates = Object.fromEntries(Object.entries(rates).filter(([symbol, rate]) => preset.rates[symbol] !== rate));
    for (const other of presets) if (other.accounts.includes(account)) rates = { ...rates, ...other.rates };
  }
  return { ...settings, presets, accountRates: withAccountRates(settings.accountRates, account, rates) };
}

/** Changes a preset's rate there and on its accounts; a rate taken off stays where the trader had typed another. */
export function setPresetRate(
  settings: CommissionSettings,
  id: string,
  symbol: string,
  rate: number | null,
): CommissionSettings {
  const preset = settings.presets.find((other) => other.id === id);
  if (!preset) return settings;
  const before = preset.rates[symbol];
  let { accountRates } = settings;
  for (const account of preset.accounts) {
    const rates = ownRates(settings, account);
    if (rate === null && (before === undefined || rates[symbol] !== before)) continue;
    accountRates = withAccountRates(accountRates, account, withRate(rates, symbol, rate));
  }
  const changed = { ...preset, rates: withRate(preset.rates, symbol, rate) };
  return { ...settings, accountRates, presets: replacePreset(settings.presets, changed) };
}

/** Takes a preset's rates off its accounts, and then the preset itself away. */
export function removePreset(settings: CommissionSettings, id: string): CommissionSettings {
  const accounts = settings.presets.find((preset) => preset.id === id)?.accounts ?? [];
  const left = accounts.reduce((now, account) => setPresetAccount(now, id, account, false), settings);
  return { ...left, presets: left.presets.filter((preset) => preset.id !== id) };
}

/** An account without rates of its own isn't listed. */
function withAccountRates(
  accountRates: CommissionSettings['accountRates'],
  account: string,
  rates: RateMap,
): CommissionSettings['accountRates'] {
  const { [account]: _before, ...others } = accountRates;
  return Object.keys(rates).length === 0 ? others : { ...others, [account]: rates };
}

/** A rate that is set goes to the end, also in place of another: later months of its product go by the last one. */
export function withRate(rates: RateMap, symbol: string, rate: number | null): RateMap {
  const { [symbol]: _before, ...others } = rates;
  return rate === null ? others : { ...others, [symbol]: rate };
}

function replacePreset(presets: readonly CommissionPreset[], changed: CommissionPreset): CommissionPreset[] {
  return presets.map((preset) => (preset.id === changed.id ? changed : preset));
}

/** Lists a symbol in the rate tables that was never traded. */
export function addSymbol(settings: CommissionSettings, symbol: string): CommissionSettings {
  return { ...settings, customSymbols: [...settings.customSymbols, symbol].sort(compareText) };
}
