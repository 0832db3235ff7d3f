/*
 * Answers requests about the price data folders and about the figures worked out from them.
 * Handlers that change a folder or a setting finish with the complete state, so the page can
 * replace what it shows. The journal holds the settings, while the job's progress comes from the
 * job itself. Recomputing answers with the job instead, and the requests about one trade with that
 * trade or its path.
 */
import { IPC_CHANNELS } from '../../../bridge/channels';
import {
  type ExcursionSettings,
  type ExcursionState,
  isExcursionSource,
  isPostExitSettings,
} from '../../../shared/trades/excursions';
import { isListOf, isWholeNumber } from '../../../shared/values/checks';
import { dataFolder, dataFolders, describeDataFolders } from '../../sierra/dataFolders';
import { excursionJob, recomputeExcursions } from '../../sierra/prices/excursionJob';
import { setExcursionChoice } from '../../sierra/prices/storedExcursions';
import { tradePnlPath } from '../../sierra/prices/tradePnlPath';
import {
  getExcursionSettings,
  getPostExitSettings,
  setExcursionSettings,
  setPostExitSettings,
} from '../../store/settings';
import { getTrade } from '../../store/trades/trades';
import type { Services } from '../services';
import { askDataFolder } from './askDataFolder';
import { addExtraDataFolder, forgetExtraDataFolder } from './extraDataFolders';
import type { PriceMeasuring } from './needs';
import { openKnownFolder } from './openKnownFolder';

/** Sierra Chart's price data: its folders, and what is worked out from it for the trades. */
export function registerExcursionHandlers(services: Services & PriceMeasuring): void {
  const { journal, handle, host } = services;
  // Reads everything at the time of the call. Describing the folders has to be awaited, so the job
  // and the post-exit settings are read after it.
  const state = async (): Promise<ExcursionState> => ({
    settings: getExcursionSettings(journal),
    folder: dataFolder(journal),
    folders: await describeDataFolders(journal),
    job: excursionJob(),
    postExit: getPostExitSettings(journal),
  });
  // Lays the given fields over the stored settings, so { source } keeps the data folders as they
  // are. The read and the write follow each other without an await, so no other handler can come
  // between them.
  const change = (changes: Partial<ExcursionSettings>) => {
    setExcursionSettings(journal, { ...getExcursionSettings(journal), ...changes });
    return state();
  };

  handle(IPC_CHANNELS.getExcursionState, state);

  handle(IPC_CHANNELS.setExcursionSource, (source) => {
    if (!isExcursionSource(source)) throw new Error('Invalid MFE / MAE source');
    return change({ source });
  });

  handle(IPC_CHANNELS.chooseDataFolder, async () => {
    const chosen = await askDataFolder(host, {
      title: "Choose Sierra Chart's Data folder",
      defaultPath: dataFolder(journal) ?? undefined,
    });
    // Cancelling must not end in change: a null there would drop the trader's own folder, as the
    // next handler does on purpose.
    return chosen === null ? state() : change({ dataFolder: chosen });
  });

  handle(IPC_CHANNELS.useDefaultDataFolder, () => change({ dataFolder: null }));

  handle(IPC_CHANNELS.setPostExitSettings, (settings) => {
    if (!isPostExitSettings(settings)) throw new Error('Invalid post-exit settings');
    setPostExitSettings(journal, settings);
    return state();
  });

  // The folders in use go along with the page's value, which has not been checked here.
  handle(IPC_CHANNELS.openDataFolder, (folder) => openKnownFolder(host, dataFolders(journal), folder));

  handle(IPC_CHANNELS.addDataFolder, async () => {
    await addExtraDataFolder(services, "Choose another Sierra Chart install's Data folder");
    return state();
  });

  handle(IPC_CHANNELS.removeDataFolder, (folder) => {
    if (typeof folder !== 'string') throw new Error('Invalid folder');
    // Compares the whole path as text, so the page has to send it exactly as the state lists it.
    forgetExtraDataFolder(journal, (extra) => extra === folder);
    return state();
  });

  handle(IPC_CHANNELS.recomputeExcursions, (tradeIds) => {
    // undefined passes and means all trades, while an empty list is valid and measures none. A
    // single bad id, as in [1, 1.5], refuses the whole list.
    if (tradeIds !== undefined && !isListOf(tradeIds, (id): id is number => isWholeNumber(id)))
      throw new Error('Invalid trades');
    return recomputeExcursions(journal, tradeIds);
  });

  handle(IPC_CHANNELS.setExcursionChoice, (tradeId, choice) => {
    // null is a valid choice that clears an earlier one, so it is let through beside the known
    // sources.
    if (!isWholeNumber(tradeId) || !(choice === null || isExcursionSource(choice))) {
      throw new Error('Invalid MFE / MAE choice');
    }
    setExcursionChoice(journal, tradeId, choice);
    // Gives undefined for a deleted trade, although its choice has just been stored.
    return getTrade(journal, tradeId);
  });

  handle(IPC_CHANNELS.getTradePnlPath, (tradeId) => {
    if (!isWholeNumber(tradeId)) throw new Error('Invalid trade');
    return tradePnlPath(journal, tradeId);
  });
}
