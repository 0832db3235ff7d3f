/*
 * Serves the page's requests about the study in Sierra Chart. Folders take two forms here: the
 * journal keeps data folders, while the page sees and sends back the study folder below each.
 * Handlers that change the sync or the folders answer with a fresh studyState. Bad arguments
 * throw, except for replay, where they become a failed ReplayResult.
 */
import { join } from 'node:path';
import { IPC_CHANNELS } from '../../../bridge/channels';
import { isReplayChart, isReplayRequest, isShotSettings, type ReplayResult } from '../../../shared/settings/study';
import { lastPart } from '../../sierra/files/lastPart';
import { replayCharts, startScReplay, stopScReplay } from '../../sierra/study/chartReplay';
import { listDisplays } from '../../sierra/study/displays';
import { writeAllShotSettings } from '../../sierra/study/shotSettingsFile';
import { STUDY_FOLDER_NAME, studyFolders } from '../../sierra/study/studyFolders';
import { requestResend, resetStudySync, studyState } from '../../sierra/study/studySync';
import { getShotSettings, setShotSettings, setStudySync } from '../../store/settings';
import type { Services } from '../services';
import { addExtraDataFolder, forgetExtraDataFolder } from './extraDataFolders';
import type { PriceMeasuring } from './needs';
import { openKnownFolder } from './openKnownFolder';

/** The companion study in Sierra Chart: its folders, its trades, chart replay and automatic screenshots. */
export function registerStudyHandlers(services: Services & PriceMeasuring): void {
  const { journal, handle, host } = services;

  handle(IPC_CHANNELS.getStudyState, () => studyState(journal));

  handle(IPC_CHANNELS.setStudySyncEnabled, (enabled) => {
    if (typeof enabled !== 'boolean') throw new Error('Invalid setting');
    setStudySync(journal, enabled);
    // Stands between storing the switch and reading the state, so the answer is built after the
    // reset.
    resetStudySync();
    return studyState(journal);
  });

  // The known folders are read anew at each call, so one just added or removed counts at once.
  handle(IPC_CHANNELS.openStudyFolder, (folder) => openKnownFolder(host, studyFolders(journal), folder));

  handle(IPC_CHANNELS.addStudyFolder, async () => {
    await addExtraDataFolder(
      services,
      "Choose another Sierra Chart install's folder (its Data or Data\\Kestrune folder also works)",
    );
    return studyState(journal);
  });

  handle(IPC_CHANNELS.removeStudyFolder, (folder) => {
    if (typeof folder !== 'string' || lastPart(folder) !== STUDY_FOLDER_NAME) {
      throw new Error('Invalid folder');
    }
    // Builds the study path from each stored data folder instead of cutting up the given one. With
    // X/Data stored, X/Data/Kestrune matches.
    forgetExtraDataFolder(journal, (dataFolder) => join(dataFolder, STUDY_FOLDER_NAME) === folder);
    return studyState(journal);
  });

  handle(IPC_CHANNELS.resendStudyTrades, () => requestResend(journal));

  handle(IPC_CHANNELS.getReplayCharts, () => replayCharts(journal));

  handle(IPC_CHANNELS.startScReplay, (request) =>
    isReplayRequest(request) ? startScReplay(journal, request) : invalidReplay('That request isn’t a valid replay.'),
  );

  handle(IPC_CHANNELS.stopScReplay, (chart) =>
    isReplayChart(chart) ? stopScReplay(journal, chart) : invalidReplay('That chart isn’t valid.'),
  );

  handle(IPC_CHANNELS.getShotSettings, () => getShotSettings(journal));

  handle(IPC_CHANNELS.setShotSettings, async (settings) => {
    if (!isShotSettings(settings)) throw new Error('Invalid screenshot settings');
    setShotSettings(journal, settings);
    // Gets only the journal, so the settings must be stored first. If writing fails, the request
    // fails, but the settings stay stored.
    await writeAllShotSettings(journal);
    return getShotSettings(journal);
  });

  handle(IPC_CHANNELS.listDisplays, () => listDisplays(host));

  handle(IPC_CHANNELS.identifyDisplays, () => host.identifyDisplays());
}

/**
 * Has the shape of any other failed replay, so the page can show both the same way.
 */
function invalidReplay(message: string): ReplayResult {
  return { ok: false, reason: 'failed', message };
}
