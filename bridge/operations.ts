/*
 * Types the traffic between the page and the back end in three maps: requests with an answer,
 * messages without one, and events that the back end pushes. Operations are written as plain
 * synchronous signatures; the client takes their parameters as they stand and wraps the return
 * type in a promise. The keys are shared with the channel table, from which the client builds its
 * members at run time, so a name here must be spelled as it is there. Several answers share the
 * outcome types at the top, which are told apart by `ok` or `status`.
 */
import type { Account, AccountCommand, DeletedAccount, PropRemoval, PropReport } from '../shared/accounts/accounts';
import type {
  CommissionFix,
  CommissionPlan,
  CommissionSettings,
  CommissionSetup,
} from '../shared/accounts/commissions';
import type { Edge, EdgeCommand } from '../shared/edge/edges';
import type { Goal } from '../shared/goals/goals';
import type { PropPreset } from '../shared/prop/propPresets';
import type { AutoImportResult, AutoImportState, ImportSummary, PendingImport } from '../shared/settings/autoImport';
import type { BackupSettings, BackupState, LostJournal } from '../shared/settings/backup';
import type {
  FolderShotSummary,
  JournalJsonResult,
  JournalJsonSummary,
  MediaFolderResult,
  MediaState,
} from '../shared/settings/media';
import type { RetentionSettings } from '../shared/settings/retention';
import type {
  DisplayInfo,
  ReplayChart,
  ReplayRequest,
  ReplayResult,
  ShotSettings,
  StudyChart,
  StudyState,
} from '../shared/settings/study';
import type { UpdateStatus } from '../shared/settings/updates';
import type { WindowSettings } from '../shared/settings/windowSettings';
import type { SessionTime } from '../shared/time/sessionTimes';
import type { TradingDaySettings } from '../shared/time/tradingDay';
import type { TradeDraft } from '../shared/trades/draft';
import type { ExcursionJob, ExcursionState, PnlPathResult, PostExitSettings } from '../shared/trades/excursions';
import type { DiagnosticsRequest, ExportRequest, PdfExportRequest } from '../shared/trades/exports';
import type { RiskSettings } from '../shared/trades/risk';
import type { DeletedScreenshot, Screenshot, ScreenshotAddResult, ScreenshotOwner } from '../shared/trades/screenshots';
import type {
  DeletedSession,
  SessionRecord,
  SessionSummary,
  SessionTagChange,
  WeeklyNote,
} from '../shared/trades/sessions';
import type { SymbolGrouping } from '../shared/trades/symbolGrouping';
import type { DeletedTagItem, TagCommand, TagGroup, TagItemSelection, TradeTagChange } from '../shared/trades/tags';
import type { DeletedTrade, ExcursionSource, JournalChanges, StoredTrade } from '../shared/trades/trade';
import type { IPC_CHANNELS } from './channels';

/**
 * `ok: false` is the tag by which the compiler narrows an outcome, so `message` can be read only
 * after `ok` was checked. A refusal is a normal answer; a request that breaks down rejects with a
 * `RequestError` in the client instead.
 */
type Refused = { ok: false; message: string };

/** The answer of an edit that the store may refuse, with the fresh state under its key either way. */
export type ChangeOutcome<State = unknown> = ({ ok: true } | Refused) & State;

/**
 * Has no message, so a closed dialog can be told from a failure and needs no error shown.
 */
type Cancelled = { status: 'cancelled' };
type Failed = { status: 'failed'; message: string };
/** The answer of an operation that opens a file or folder dialog. */
export type ExportOutcome<Done> = Cancelled | Failed | Done;
/**
 * The literal `saved` sets it apart from the two other outcomes, so a new kind of result for
 * `ExportOutcome` needs a `status` of its own.
 */
export type SavedFile = { status: 'saved'; fileName: string; count: number };
/** `missing` tells how many more the trades have, whose files aren't there. */
export type CopiedScreenshots = SavedFile & { missing: number };

/**
 * Null and 0 are different values here, and the codec keeps them apart on the way: null arrives as
 * null, never as a number.
 */
export type TradeValueChange = { tradeId: number; name: string; value: number | null };
export type BulkTagRequest = { tradeIds: number[]; tagId: number; selected: boolean };
export type BulkNoteRequest = { tradeIds: number[]; text: string };
export type WindowSettingsState = { settings: WindowSettings; languages: string[] };

/** What changed in the list of trades since an earlier answer. */
export type TradeChanges = {
  /** Names the moment of this answer. */
  mark: string;
  /** The trades that changed, came or went; null when the answer holds all that there are. */
  ids: number[] | null;
  /** Those of them that are in the journal, unless they are many: then `more` has the parts to fetch. */
  trades: StoredTrade[];
  /**
   * Numbers for `listMoreTrades`, one request for each. An empty list means that `trades` is
   * already complete.
   */
  more: number[];
};

/** Every request of the page, by its member name: arguments and answer. */
export type Operations = {
  /** Takes the mark of the last answer, and an empty text the first time. */
  listTrades(since: string): TradeChanges;
  /**
   * `part` is one of the numbers in `more`. The answer is a bare list, which the codec can write
   * as a table from 1000 records on; a list inside an object, as in `TradeChanges`, always goes as
   * ordinary JSON.
   */
  listMoreTrades(part: number): StoredTrade[];
  /**
   * Undefined is a real answer here: the codec writes it as an empty text and reads that back as
   * undefined, so callers must handle it before they use the trade.
   */
  updateJournalFields(id: number, changes: JournalChanges): StoredTrade | undefined;
  addTrade(draft: TradeDraft, commission: number | null): StoredTrade | undefined;
  editTrade(id: number, draft: TradeDraft): StoredTrade | undefined;
  resetTradeEdits(id: number): StoredTrade | undefined;
  /**
   * Success doesn't promise a trade: after `ok` is true, `trade` can still be undefined and needs
   * a check of its own.
   */
  setTradeValue(change: TradeValueChange): { ok: true; trade: StoredTrade | undefined } | Refused;
  setTagOnTrades(request: BulkTagRequest): { ok: true; trades: StoredTrade[] } | Refused;
  /**
   * Has no refused form, unlike `setTagOnTrades`, so `ok` tells nothing new here and a failure
   * shows only as a rejected promise.
   */
  appendNote(request: BulkNoteRequest): { ok: true; trades: StoredTrade[] };
  deleteTrades(tradeIds: number[]): number;
  listDeletedTrades(): DeletedTrade[];
  restoreTrades(tradeIds: number[]): number;
  purgeTrades(tradeIds: number[]): number;
  /**
   * An import uses `ExportOutcome` too, because it also opens a dialog: the status is `cancelled`,
   * `failed` or `imported`, and `summary` exists only with the last.
   */
  importSierraTradesList(): ExportOutcome<{ status: 'imported'; summary: ImportSummary }>;
  exportTradesJson(request: ExportRequest): ExportOutcome<SavedFile>;
  exportTradesCsv(request: ExportRequest): ExportOutcome<SavedFile>;

  listTagGroups(): TagGroup[];
  /**
   * `groups` is there whether or not the command was refused, so the page can take it over without
   * looking at `ok` first.
   */
  editTags(command: TagCommand): ChangeOutcome<{ groups: TagGroup[] }>;
  /**
   * The target holds either a tag's id or a group's, and the key tells which, since both are plain
   * numbers.
   */
  tagUsage(target: { tagId: number } | { groupId: number }): number;
  setTradeTag(change: TradeTagChange): { ok: true; trade: StoredTrade | undefined } | Refused;
  listDeletedTagItems(): DeletedTagItem[];
  restoreTagItems(selection: TagItemSelection): { ok: true } | Refused;
  /**
   * A void answer still settles the promise, so awaiting it tells when the request is done and
   * whether it failed.
   */
  purgeTagItems(selection: TagItemSelection): void;

  getSession(day: string): SessionRecord;
  saveSessionNotes(day: string, notes: string): SessionRecord;
  listNotedDays(): string[];
  setSessionTag(change: SessionTagChange): { ok: true; session: SessionRecord } | Refused;
  deleteSession(day: string): void;
  listDeletedSessions(): DeletedSession[];
  /**
   * Restoring can succeed in part: the days in `blockedDays` are named instead of the whole
   * request being refused.
   */
  restoreSessions(ids: number[]): { blockedDays: string[] };
  purgeSessions(ids: number[]): void;
  getWeeklyNote(week: string): string;
  saveWeeklyNote(week: string, notes: string): void;
  listNotedWeeks(): string[];
  listDiary(): { days: SessionSummary[]; weeks: WeeklyNote[] };
  listGalleryCovers(): {
    trades: { tradeId: number; fileName: string }[];
    sessions: { day: string; fileName: string; count: number; notes: string }[];
  };

  listScreenshots(owner: ScreenshotOwner): Screenshot[];
  addScreenshotFiles(owner: ScreenshotOwner, paths: string[]): ScreenshotAddResult;
  /**
   * Null is possible here and not in the two other ways to add screenshots, so this result needs a
   * check before it is used.
   */
  browseScreenshots(owner: ScreenshotOwner): ScreenshotAddResult | null;
  pasteScreenshot(owner: ScreenshotOwner): ScreenshotAddResult;
  updateScreenshotCaption(id: number, caption: string): void;
  deleteScreenshot(id: number): Screenshot[];
  listDeletedScreenshots(): DeletedScreenshot[];
  restoreScreenshots(ids: number[]): void;
  purgeScreenshots(ids: number[]): void;
  sortScreenshotsByTime(owner: ScreenshotOwner): Screenshot[];
  exportScreenshots(tradeIds: number[]): ExportOutcome<CopiedScreenshots>;
  chooseShotFolder(): FolderShotSummary | null;
  importShotFolder(folder: string): { added: number; trades: number };

  getMediaState(): MediaState;
  getScreenshotsFolder(): string;
  chooseMediaFolder(): MediaFolderResult | null;
  useDefaultMediaFolder(): MediaFolderResult;
  openMediaFolder(): void;
  removeUnattachedScreenshots(): { files: number; bytes: number; state: MediaState };

  getExcursionState(): ExcursionState;
  setExcursionSource(source: ExcursionSource): ExcursionState;
  chooseDataFolder(): ExcursionState;
  useDefaultDataFolder(): ExcursionState;
  setPostExitSettings(settings: PostExitSettings): ExcursionState;
  /**
   * A call without a folder and one with undefined look the same to a receiver that reads the
   * argument by its place.
   */
  openDataFolder(folder?: string): void;
  addDataFolder(): ExcursionState;
  removeDataFolder(folder: string): ExcursionState;
  /**
   * Answers with the same type that the `excursionJob` event pushes, so one handler can take both.
   */
  recomputeExcursions(tradeIds?: number[]): ExcursionJob;
  /**
   * The null must be passed on purpose; it crosses as null and isn't the same as leaving the
   * argument out.
   */
  setExcursionChoice(tradeId: number, choice: ExcursionSource | null): StoredTrade | undefined;
  getTradePnlPath(tradeId: number): PnlPathResult;

  getStudyState(): StudyState;
  setStudySyncEnabled(enabled: boolean): StudyState;
  openStudyFolder(folder?: string): void;
  addStudyFolder(): StudyState;
  removeStudyFolder(folder: string): StudyState;
  resendStudyTrades(): StudyState;
  getReplayCharts(): StudyChart[];
  startScReplay(request: ReplayRequest): ReplayResult;
  stopScReplay(chart: ReplayChart): ReplayResult;
  getShotSettings(): ShotSettings;
  setShotSettings(settings: ShotSettings): ShotSettings;
  listDisplays(): DisplayInfo[];
  identifyDisplays(): void;

  getAutoImport(): AutoImportState;
  setAutoImportEnabled(enabled: boolean): AutoImportState;
  setAutoImportConfirm(confirm: boolean): AutoImportState;
  chooseAutoImportFolder(): AutoImportState | null;
  showAutoImportFolder(folder?: string): void;
  addAutoImportFolder(): AutoImportState | null;
  removeAutoImportFolder(folder: string): AutoImportState;
  getPendingImports(): PendingImport[];
  answerPendingImports(chosen: string[], asked: string[]): void;

  chooseJournalJson(): ExportOutcome<{ status: 'ready'; summary: JournalJsonSummary }>;
  chooseJournalShotFolder(filePath: string): JournalJsonSummary | null;
  importJournalJson(filePath: string, folder: string | null): JournalJsonResult;

  editAccount(command: AccountCommand): ChangeOutcome<{ accounts: Account[] }>;
  listDeletedAccounts(): DeletedAccount[];
  restoreAccounts(names: string[]): void;
  purgeAccounts(names: string[]): void;
  listEdges(): Edge[];
  editEdges(command: EdgeCommand): ChangeOutcome<{ edges: Edge[] }>;
  listPropRemovals(): PropRemoval[];
  listPropReports(removals?: PropRemoval[]): PropReport[];
  removePropReports(removals: PropRemoval[]): void;

  getRetention(): RetentionSettings;
  setRetention(retention: RetentionSettings): void;
  getAllowReimport(): boolean;
  setAllowReimport(allow: boolean): boolean;
  getKeepPropReports(): boolean;
  setKeepPropReports(keep: boolean): boolean;
  getPropPresets(): PropPreset[];
  setPropPresets(presets: PropPreset[]): PropPreset[];
  getRiskSettings(): RiskSettings;
  setRiskSettings(settings: RiskSettings): RiskSettings;
  isSetupDone(): boolean;
  markSetupDone(): void;
  getSymbolGrouping(): SymbolGrouping;
  setSymbolGrouping(settings: SymbolGrouping): SymbolGrouping;
  getTradingDay(): TradingDaySettings;
  /**
   * May be refused, unlike the other settings around it; `settings` is in the answer either way.
   */
  setTradingDay(settings: TradingDaySettings): ChangeOutcome<{ settings: TradingDaySettings }>;
  getSessionTimes(): SessionTime[];
  /** Null goes back to the usual ones. */
  setSessionTimes(sessions: SessionTime[] | null): SessionTime[];
  getAccountLogos(): Record<string, string>;
  setAccountLogo(account: string, logo: string | null): Record<string, string>;
  getGoals(): Goal[];
  setGoals(goals: Goal[]): Goal[];
  getDashboardNotes(): string;
  setDashboardNotes(text: string): void;

  getCommissionSetup(): CommissionSetup;
  setCommissionSettings(settings: CommissionSettings): CommissionSetup;
  previewRecompute(): CommissionPlan;
  /**
   * Takes no plan, so what `previewRecompute` answered isn't sent back; `changed` counts what this
   * request did.
   */
  applyRecompute(): { ok: true; changed: number } | Refused;
  previewCommissionFix(fix: CommissionFix): CommissionPlan;
  /**
   * Needs the fix again, since the preview's answer isn't passed along; give both requests the
   * same one.
   */
  applyCommissionFix(fix: CommissionFix): { ok: true; changed: number } | Refused;

  getBackupState(): BackupState;
  findLostJournal(): LostJournal | null;
  setBackupSettings(settings: BackupSettings): BackupState;
  chooseBackupFolder(): string | null;
  backUpNow(): ChangeOutcome<{ state: BackupState }>;
  openBackupFolder(): void;
  restoreBackup(name: string): ChangeOutcome<{ state: BackupState }>;

  /**
   * Answers with a `path`, not with the `fileName` and `count` of `SavedFile`, so code for the
   * other exports can't read it.
   */
  exportPdf(request: PdfExportRequest): ExportOutcome<{ status: 'saved'; path: string }>;
  appVersion(): string;
  openLogFolder(): void;
  exportDiagnostics(request: DiagnosticsRequest): ExportOutcome<SavedFile>;
  /** Whether the PC's own short dates begin with the month. */
  isMonthFirst(): boolean;
  getWindowSettings(): WindowSettingsState;
  setAlwaysOnTop(onTop: boolean): WindowSettingsState;
  setSpellCheck(language: string): WindowSettingsState;

  getUpdateStatus(): UpdateStatus;
  checkForUpdates(): UpdateStatus;
  downloadUpdate(): void;
};

/** Messages of the page that get no answer. */
export type OneWayMessages = {
  /**
   * The client returns nothing for a message, so a caller can neither await it nor learn that it
   * was lost.
   */
  logError: string;
  /**
   * Undefined stands for no value: the client turns it into a member without parameters.
   */
  installUpdate: undefined;
};

/** What the back end pushes, by channel key. */
export type PushedEvents = {
  /**
   * The client offers each event under another name, this one as `onAutoImport`, and subscribing
   * returns the function that ends it.
   */
  autoImported: AutoImportResult;
  autoImportWaiting: PendingImport[];
  /** An import has told more of trades that the journal had. */
  tradesChanged: null;
  shotsAttached: number;
  excursionJob: ExcursionJob;
  /**
   * The same type as the answer of `getUpdateStatus`, so the page can ask once and then follow the
   * events.
   */
  updateStatus: UpdateStatus;
  /** The system refused to show a dialog. */
  dialogMissing: null;
  /** A change didn't fit on the journal's drive any more; false once there is room again. */
  driveFull: boolean;
};

/**
 * The client maps over these names, so a new operation gets its typed member there without further
 * code.
 */
export type RequestName = keyof Operations;
/**
 * The client's `MESSAGES` needs an entry for each of these names, because a channel found neither
 * there nor among the subscriptions is treated as a request.
 */
export type MessageName = keyof OneWayMessages;
/**
 * The client's `SUBSCRIPTIONS` must name a member for each of these, or it doesn't compile.
 */
export type EventName = keyof PushedEvents;

type Channels = typeof IPC_CHANNELS;
/**
 * Gives the literal text, not just `string`, because the table is declared `as const`:
 * `ChannelOf<'listTrades'>` is `'trades:list'`.
 */
export type ChannelOf<Name extends keyof Channels> = Channels[Name];

// A channel without an operation, or the other way round, must not compile.
type Named = RequestName | MessageName | EventName;
/**
 * The brackets keep a union whole; without them each member would be compared alone. `Same<'a',
 * 'a' | 'b'>` passes the first test and fails the second, which gives `never`.
 */
type Same<A, B> = [A] extends [B] ? ([B] extends [A] ? true : never) : never;
/**
 * Being a value, it makes the compiler check the comparison: `true` can't be assigned to `never`.
 */
export const EVERY_CHANNEL_IS_TYPED: Same<Named, keyof Channels> = true;
