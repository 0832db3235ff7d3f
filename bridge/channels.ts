/** Every channel between the page and the back end, written once. Keys of requests are the page object's members. */
export const IPC_CHANNELS = {
  listTrades: 'trades:list',
  updateJournalFields: 'trades:update-journal-fields',
  addTrade: 'trades:add',
  editTrade: 'trades:edit',
  resetTradeEdits: 'trades:reset-edits',
  setTradeValue: 'trades:set-value',
  setTagOnTrades: 'trades:bulk-tag',
  appendNote: 'trades:bulk-append-note',
  deleteTrades: 'trades:delete',
  listDeletedTrades: 'trades:list-deleted',
  restoreTrades: 'trades:restore',
  purgeTrades: 'trades:purge',
  importSierraTradesList: 'trades:import-sierra-tradeslist',
  exportTradesJson: 'trades:export-json',
  exportTradesCsv: 'trades:export-csv',

  listTagGroups: 'tags:list',
  editTags: 'tags:edit',
  tagUsage: 'tags:usage',
  setTradeTag: 'tags:set-trade-tag',
  listDeletedTagItems: 'tags:list-deleted',
  restoreTagItems: 'tags:restore',
  purgeTagItems: 'tags:purge',

  getSession: 'sessions:get',
  saveSessionNotes: 'sessions:save-notes',
  listNotedDays: 'sessions:list-noted-days',
  setSessionTag: 'sessions:set-tag',
  deleteSession: 'sessions:delete',
  listDeletedSessions: 'sessions:list-deleted',
  restoreSessions: 'sessions:restore',
  purgeSessions: 'sessions:purge',

  getWeeklyNote: 'weekly-notes:get',
  saveWeeklyNote: 'weekly-notes:save',
  listNotedWeeks: 'weekly-notes:list-noted-weeks',

  listDiary: 'diary:list',

  listGalleryCovers: 'gallery:list-covers',

  listScreenshots: 'screenshots:list',
  addScreenshotFiles: 'screenshots:add-files',
  browseScreenshots: 'screenshots:browse',
  pasteScreenshot: 'screenshots:paste',
  updateScreenshotCaption: 'screenshots:update-caption',
  deleteScreenshot: 'screenshots:delete',
  listDeletedScreenshots: 'screenshots:list-deleted',
  restoreScreenshots: 'screenshots:restore',
  purgeScreenshots: 'screenshots:purge',
  sortScreenshotsByTime: 'screenshots:sort-by-time',
  exportScreenshots: 'screenshots:export',
  chooseShotFolder: 'screenshots:choose-folder',
  importShotFolder: 'screenshots:import-folder',

  getMediaState: 'media:get',
  chooseMediaFolder: 'media:choose-folder',
  useDefaultMediaFolder: 'media:use-default',
  openMediaFolder: 'media:open-folder',
  removeUnattachedScreenshots: 'media:remove-unattached',

  getExcursionState: 'excursions:get-state',
  setExcursionSource: 'excursions:set-source',
  chooseDataFolder: 'excursions:choose-folder',
  useDefaultDataFolder: 'excursions:default-folder',
  setPostExitSettings: 'excursions:set-post-exit',
  openDataFolder: 'excursions:open-folder',
  addDataFolder: 'excursions:add-folder',
  removeDataFolder: 'excursions:remove-folder',
  recomputeExcursions: 'excursions:recompute',
  setExcursionChoice: 'excursions:set-choice',
  getTradePnlPath: 'excursions:pnl-path',

  getStudyState: 'study:get-state',
  setStudySyncEnabled: 'study:set-enabled',
  openStudyFolder: 'study:open-folder',
  addStudyFolder: 'study:add-folder',
  removeStudyFolder: 'study:remove-folder',
  resendStudyTrades: 'study:resend',
  getReplayCharts: 'study:replay-charts',
  startScReplay: 'study:replay-start',
  stopScReplay: 'study:replay-stop',

  getShotSettings: 'study-shots:get-settings',
  setShotSettings: 'study-shots:set-settings',
  listDisplays: 'study-shots:list-displays',
  identifyDisplays: 'study-shots:identify-displays',

  getAutoImport: 'auto-import:get',
  setAutoImportEnabled: 'auto-import:set-enabled',
  setAutoImportConfirm: 'auto-import:set-confirm',
  chooseAutoImportFolder: 'auto-import:choose-folder',
  showAutoImportFolder: 'auto-import:show-folder',
  addAutoImportFolder: 'auto-import:add-folder',
  removeAutoImportFolder: 'auto-import:remove-folder',
  getPendingImports: 'auto-import:get-pending',
  answerPendingImports: 'auto-import:answer',

  chooseJournalJson: 'journal-json:choose',
  chooseJournalShotFolder: 'journal-json:choose-folder',
  importJournalJson: 'journal-json:import',

  editAccount: 'accounts:edit',
  listDeletedAccounts: 'accounts:list-deleted',
  restoreAccounts: 'accounts:restore',
  purgeAccounts: 'accounts:purge',

  listEdges: 'edges:list',
  editEdges: 'edges:edit',

  listPropRemovals: 'prop-reports:list-removals',
  listPropReports: 'prop-reports:list',
  removePropReports: 'prop-reports:remove',

  getRetention: 'settings:get-retention',
  setRetention: 'settings:set-retention',
  getAllowReimport: 'settings:get-allow-reimport',
  setAllowReimport: 'settings:set-allow-reimport',
  getKeepPropReports: 'settings:get-keep-prop-reports',
  setKeepPropReports: 'settings:set-keep-prop-reports',
  getPropPresets: 'settings:get-prop-presets',
  setPropPresets: 'settings:set-prop-presets',

  getRiskSettings: 'risk:get',
  setRiskSettings: 'risk:set',

  isSetupDone: 'setup:is-done',
  markSetupDone: 'setup:mark-done',

  getSymbolGrouping: 'symbol-grouping:get',
  setSymbolGrouping: 'symbol-grouping:set',

  getTradingDay: 'trading-day:get',
  setTradingDay: 'trading-day:set',

  getSessionTimes: 'session-times:get',
  setSessionTimes: 'session-times:set',

  getAccountLogos: 'account-logos:get',
  setAccountLogo: 'account-logos:set',

  getGoals: 'goals:get',
  setGoals: 'goals:set',

  getDashboardNotes: 'dashboard-notes:get',
  setDashboardNotes: 'dashboard-notes:set',

  getCommissionSetup: 'commissions:get-setup',
  setCommissionSettings: 'commissions:set-settings',
  previewRecompute: 'commissions:preview-recompute',
  applyRecompute: 'commissions:apply-recompute',
  previewCommissionFix: 'commissions:preview-fix',
  applyCommissionFix: 'commissions:apply-fix',

  getBackupState: 'backup:get-state',
  setBackupSettings: 'backup:set-settings',
  chooseBackupFolder: 'backup:choose-folder',
  backUpNow: 'backup:now',
  openBackupFolder: 'backup:open-folder',
  restoreBackup: 'backup:restore',

  exportPdf: 'report:export-pdf',

  appVersion: 'help:app-version',
  openLogFolder: 'help:open-log-folder',
  exportDiagnostics: 'help:export-diagnostics',

  getWindowSettings: 'window:get-settings',
  setAlwaysOnTop: 'window:set-always-on-top',
  setSpellCheck: 'window:set-spell-check',

  getUpdateStatus: 'updates:get-status',
  checkForUpdates: 'updates:check',
  downloadUpdate: 'updates:download',

  logError: 'help:log-error',

  installUpdate: 'updates:install',

  // Pushed by the back end.
  autoImported: 'auto-import:result',
  autoImportWaiting: 'auto-import:waiting',
  shotsAttached: 'study-shots:attached',
  excursionJob: 'excursions:job',
  updateStatus: 'updates:status',
  dialogMissing: 'dialogs:missing',
} as const;
