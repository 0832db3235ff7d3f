/*
 * Gives the page a getter and a setter for most settings kept in the journal. A setter checks the
 * value it is sent, throws before storing one that doesn't fit, and usually reads the setting
 * back, so the page ends up with what the store holds. Risk, trading day and symbol grouping also
 * call followTradingRules, which must come after storing: it is given the journal alone, not the
 * new values.
 */
import { IPC_CHANNELS } from '../../../bridge/channels';
import { isLogo } from '../../../shared/accounts/accountLogos';
import { isAccountName } from '../../../shared/accounts/accounts';
import { isGoals } from '../../../shared/goals/goals';
import { isPropPresets } from '../../../shared/prop/propPresets';
import { isRetention } from '../../../shared/settings/retention';
import { isSessions } from '../../../shared/time/sessionTimes';
import { isTradingDaySettings } from '../../../shared/time/tradingDay';
import { isRiskSettings } from '../../../shared/trades/risk';
import { isSymbolGrouping } from '../../../shared/trades/symbolGrouping';
import { applyRetention } from '../../store/retention';
import { getSessionTimes, setSessionTimes } from '../../store/sessionTimes';
import {
  getAccountLogos,
  getAllowReimport,
  getDashboardNotes,
  getGoals,
  getKeepPropReports,
  getPropPresets,
  getRetention,
  getRiskSettings,
  getSymbolGrouping,
  getTradingDay,
  isSetupDone,
  markSetupDone,
  setAccountLogo,
  setAllowReimport,
  setDashboardNotes,
  setGoals,
  setKeepPropReports,
  setPropPresets,
  setRetention,
  setRiskSettings,
  setSymbolGrouping,
} from '../../store/settings';
import { followTradingRules } from '../../store/tradingRules';
import type { Services } from '../services';
import type { PriceMeasuring, SafetyBackups, ScreenshotFiles } from './needs';
import { storeTradingDay } from './storeTradingDay';

/** The settings kept in the journal, apart from those of imports, price data, backups and the window. */
export function registerSettingHandlers(services: Services & ScreenshotFiles & SafetyBackups & PriceMeasuring): void {
  const { journal, handle, deleteScreenshotFiles } = services;

  handle(IPC_CHANNELS.isSetupDone, () => isSetupDone(journal));
  handle(IPC_CHANNELS.markSetupDone, () => markSetupDone(journal));

  handle(IPC_CHANNELS.getRiskSettings, () => getRiskSettings(journal));
  handle(IPC_CHANNELS.setRiskSettings, (settings) => {
    if (!isRiskSettings(settings)) throw new Error('Invalid risk settings');
    setRiskSettings(journal, settings);
    followTradingRules(journal);
    return getRiskSettings(journal);
  });

  handle(IPC_CHANNELS.getTradingDay, () => getTradingDay(journal));
  handle(IPC_CHANNELS.setTradingDay, async (settings) => {
    if (!isTradingDaySettings(settings)) throw new Error('Invalid trading day settings');
    // Awaited because a changed platform zone may have to wait for a safety copy. If that copy
    // fails, the outcome has ok false and a message, and nothing is thrown here.
    const outcome = await storeTradingDay(services, settings);
    followTradingRules(journal);
    // Read from the journal, not echoed from the request: after a failed backup the page gets the
    // settings still in force along with the message.
    return { ...outcome, settings: getTradingDay(journal) };
  });

  handle(IPC_CHANNELS.getSymbolGrouping, () => getSymbolGrouping(journal));
  handle(IPC_CHANNELS.setSymbolGrouping, (settings) => {
    if (!isSymbolGrouping(settings)) throw new Error('Invalid symbol grouping');
    // Copies groupMicros alone, so any other property sent along is not stored.
    setSymbolGrouping(journal, { groupMicros: settings.groupMicros });
    followTradingRules(journal);
    return getSymbolGrouping(journal);
  });

  handle(IPC_CHANNELS.getSessionTimes, () => getSessionTimes(journal));
  handle(IPC_CHANNELS.setSessionTimes, (sessions) => {
    // Besides a valid list, null is let through to the store. The answer then shows which times
    // hold after it.
    if (sessions !== null && !isSessions(sessions)) throw new Error('Invalid sessions');
    setSessionTimes(journal, sessions);
    return getSessionTimes(journal);
  });

  handle(IPC_CHANNELS.getGoals, () => getGoals(journal));
  handle(IPC_CHANNELS.setGoals, (goals) => {
    if (!isGoals(goals)) throw new Error('Invalid goals');
    setGoals(journal, goals);
    return getGoals(journal);
  });

  handle(IPC_CHANNELS.getDashboardNotes, () => getDashboardNotes(journal));
  handle(IPC_CHANNELS.setDashboardNotes, (text) => {
    // Any string passes, the empty one included, so the notes can be cleared.
    if (typeof text !== 'string') throw new Error('Invalid notes');
    setDashboardNotes(journal, text);
  });

  handle(IPC_CHANNELS.getAccountLogos, () => getAccountLogos(journal));
  handle(IPC_CHANNELS.setAccountLogo, (account, logo) => {
    if (!isAccountName(account)) throw new Error('Invalid account');
    // null is accepted besides a real logo. The account has its own check above, so the error
    // tells which of the two was wrong.
    if (logo !== null && !isLogo(logo)) throw new Error('Invalid logo');
    return setAccountLogo(journal, account, logo);
  });

  handle(IPC_CHANNELS.getPropPresets, () => getPropPresets(journal));
  handle(IPC_CHANNELS.setPropPresets, (presets) => {
    if (!isPropPresets(presets)) throw new Error('Invalid prop presets');
    setPropPresets(journal, presets);
    return getPropPresets(journal);
  });

  handle(IPC_CHANNELS.getKeepPropReports, () => getKeepPropReports(journal));
  handle(IPC_CHANNELS.setKeepPropReports, (keep) => {
    // Only a real boolean passes. The string 'false' would otherwise count as true.
    if (typeof keep !== 'boolean') throw new Error('Invalid setting');
    setKeepPropReports(journal, keep);
    return getKeepPropReports(journal);
  });

  handle(IPC_CHANNELS.getAllowReimport, () => getAllowReimport(journal));
  handle(IPC_CHANNELS.setAllowReimport, (allow) => {
    if (typeof allow !== 'boolean') throw new Error('Invalid setting');
    setAllowReimport(journal, allow);
    return getAllowReimport(journal);
  });

  handle(IPC_CHANNELS.getRetention, () => getRetention(journal));
  handle(IPC_CHANNELS.setRetention, async (retention) => {
    if (!isRetention(retention)) throw new Error('Invalid retention setting');
    setRetention(journal, retention);
    // Works on the value just stored, so the order of these two calls matters. Awaiting it lets a
    // failure reach the page, though the new setting is already stored by then. The page's answer
    // also waits until the work is done.
    await applyRetention(journal, deleteScreenshotFiles);
  });
}
