/*
 * Describes the sections of the settings page and keeps track of which one to open. The texts
 * stand in one table by id, while SETTINGS_SECTION_IDS gives the order, so the exported list is
 * that table laid out by the ids. Labels, setting names and keywords are also what the settings
 * search goes by. The open section is a stored preference: openSection writes it, and firstSection
 * names the one to begin with, carrying over a tab kept under an older key.
 */
import { SETTINGS_SECTION_IDS, type SettingsSectionId } from '../journal/pageTabs';
import { writePersistentState } from '../kit/preferences/preferences';

export type SettingsSection = {
  /**
   * Filled in by findSection from the id it was asked for; the entries of the table don't repeat
   * it.
   */
  id: SettingsSectionId;
  /**
   * Searched as one text with the keywords, so a query may take words from both: "backup restore"
   * finds Backup.
   */
  label: string;
  /**
   * Plain text that the compiler doesn't compare between entries, so sections of one group have to
   * spell it alike.
   */
  group: string;
  /**
   * The search leaves this out. A word that should be found has to stand in the label, the
   * settings or the keywords.
   */
  description: string;
  /** One card, whose own title is hidden, in the reading column. */
  singleCard?: true;
  /** The full width of the page, for boxes side by side. */
  wide?: true;
  /** The names of its settings exactly as their rows or cards show them, in the order of the page. */
  settings: readonly string[];
  /**
   * Words that lead to the section though its label lacks them. They are folded like the query, so
   * "24 hour" finds "24-hour". A hit here brings up the section, and its settings only where their
   * own names match.
   */
  keywords?: readonly string[];
};

/**
 * The Record makes the compiler ask for an entry for each section id, so a new id needs its texts
 * here. The order of the entries has no effect on the order of the sections, but that of each
 * `settings` list does count, as the search answers in it. settingPlace looks for a whole name on
 * the page, apart from case and outer spaces, so a row that is renamed has to be renamed here too.
 */
const ABOUT: Readonly<Record<SettingsSectionId, Omit<SettingsSection, 'id'>>> = {
  profile: {
    label: 'Profile',
    group: 'General',
    description: 'Your name and picture in the page menu.',
    singleCard: true,
    settings: ['Name', 'Picture'],
    keywords: ['avatar', 'photo', 'initials', 'account', 'user'],
  },
  appearance: {
    label: 'Appearance',
    group: 'General',
    description: 'Colours, text size and table spacing.',
    singleCard: true,
    settings: [
      'Mode',
      'Colour theme',
      'Font',
      'Menu position',
      'Menu bar',
      'Follow Windows contrast theme',
      'Font size',
      'Table density',
    ],
    keywords: [
      'theme',
      'dark',
      'light',
      'colour',
      'color',
      'zoom',
      'collapse',
      'icons',
      'blue',
      'green',
      'accent',
      'typeface',
      'inter',
      'arial',
    ],
  },
  dates: {
    label: 'Dates & calendar',
    group: 'General',
    description: 'Time and date formats, and when a trading day starts.',
    singleCard: true,
    settings: [
      'Time format',
      'Date format',
      'Trading day starts at',
      'Start time is in',
      'Platform time zone',
      'Session times',
      'Sunday counts as Monday',
      'Week starts on',
      'Hide weekends in calendars and heatmap',
      'Show full weeks in calendars',
    ],
    keywords: ['24-hour', '12-hour', 'time zone', 'weekend'],
  },
  symbols: {
    label: 'Symbols',
    group: 'General',
    description: 'How markets are grouped.',
    singleCard: true,
    settings: ['Count micros as their full-size market'],
    keywords: ['micro', 'MNQ', 'MES', 'contract'],
  },
  tradesTable: {
    label: 'Trades table',
    group: 'General',
    description: 'How trades open and how their figures show.',
    singleCard: true,
    settings: ['Trade detail layout', 'MFE / MAE format', 'Column order'],
    keywords: ['columns', 'side panel', 'pop-up'],
  },
  window: {
    label: 'Window',
    group: 'General',
    description: 'How the Kestrune window behaves.',
    singleCard: true,
    settings: ['Always on top', 'Spell-check language'],
    keywords: ['spelling'],
  },
  reports: {
    label: 'PDF reports',
    group: 'General',
    description: 'What goes into exported reports.',
    singleCard: true,
    settings: ['Report colours', 'Trade order', 'Leave out'],
    keywords: ['PDF', 'export', 'print'],
  },
  accounts: {
    label: 'Accounts & commissions',
    group: 'Trading',
    description: 'Your accounts, starting balances, prop firm rules and commission rates.',
    wide: true,
    settings: [
      'Commissions',
      'Use commissions from imported trades',
      'Default rate',
      'Accounts',
      'Prop firm account',
      'Prop firm accounts',
      'Keep reports of deleted prop accounts',
      'Recompute commissions on all trades',
      'Fix commissions on past trades',
    ],
    keywords: [
      'fees',
      'balance',
      'initial',
      'sim',
      'rename account',
      'prop firm',
      'apex',
      'funded',
      'evaluation',
      'trailing drawdown',
      'payout',
      'expenses',
      'activation',
    ],
  },
  risk: {
    label: 'Risk',
    group: 'Trading',
    description: 'How R is worked out, and the risk used when a trade has no stop.',
    singleCard: true,
    settings: ['R-value', 'Default risk', 'Use the default risk', 'Show an estimated stop', 'Break-even tolerance'],
    keywords: ['net R', 'gross R', 'stop', 'breakeven'],
  },
  tags: {
    label: 'Tags & checklists',
    group: 'Trading',
    description: 'Strategies, checklists and daily bias for tagging trades.',
    wide: true,
    settings: ['Strategies', 'Daily bias', 'Pre-trade checklist', 'Trade checklist', 'Session checklist'],
    keywords: ['tag', 'category', 'gauge', 'single choice', 'setup'],
  },
  import: {
    label: 'Import',
    group: 'Sierra Chart',
    description: 'Bring in Sierra Chart Trades lists automatically.',
    singleCard: true,
    settings: ['Import new Trades lists automatically', 'Ask before importing', 'Folders watched'],
    keywords: ['TradesList', 'auto import'],
  },
  study: {
    label: 'Sierra Chart study',
    group: 'Sierra Chart',
    description: 'Closed trades straight from the Kestrune Fillwire study.',
    singleCard: true,
    settings: [
      'Import trades from the Kestrune Fillwire study',
      'Study folders',
      'Charts',
      'Ask Sierra Chart to re-send',
    ],
    keywords: ['live', 'sync', 'ACSIL', 'account', 'enable'],
  },
  mfeMae: {
    label: 'MFE / MAE',
    group: 'Sierra Chart',
    description: 'Best and worst open result, from Sierra Chart price data.',
    singleCard: true,
    settings: [
      'Sierra Chart Data folder',
      'Other Sierra Chart installs',
      'MFE / MAE from',
      'Post-exit tracking',
      'Recompute from price data',
    ],
    keywords: ['excursion', 'scid', 'price data'],
  },
  screenshots: {
    label: 'Screenshots',
    group: 'Screenshots',
    description: 'Where screenshots are kept.',
    singleCard: true,
    settings: ['Screenshots folder', 'Unattached files'],
    keywords: ['images', 'media'],
  },
  autoShots: {
    label: 'Automatic screenshots',
    group: 'Screenshots',
    description: 'Chart screenshots taken as you trade.',
    singleCard: true,
    settings: [
      'Take screenshots at',
      'Capture',
      'Monitors to capture',
      'After entry',
      'After exit',
      'After a scale-in or scale-out',
    ],
    keywords: ['delay', 'monitor'],
  },
  backup: {
    label: 'Backup',
    group: 'Data & help',
    description: 'Copies of your journal and screenshots.',
    singleCard: true,
    settings: ['Back up now', 'Back up daily', 'Backup folder', 'Keep'],
    keywords: ['restore'],
  },
  deleted: {
    label: 'Deleted',
    group: 'Data & help',
    description: 'Restore or permanently remove what you deleted.',
    wide: true,
    settings: ['Delete permanently after', 'Allow deleted trades to be imported again'],
    keywords: ['trash', 'restore', 'bin', 'deleted trades', 'deleted screenshots', 'deleted accounts'],
  },
  updates: {
    label: 'Updates',
    group: 'Data & help',
    description: 'New versions of the journal, and what changed in each.',
    settings: ['Current version', 'Check for updates', 'Check automatically', 'Changelog'],
    keywords: ['update', 'upgrade', 'new version', "what's new", 'release notes', 'download'],
  },
  help: {
    label: 'Help & support',
    group: 'Data & help',
    description: 'Guides, support and diagnostics.',
    singleCard: true,
    settings: ['Setup guides', 'First-run setup', 'Version', 'Contact support', 'Log files', 'Diagnostic report'],
    keywords: ['email', 'logs', 'guide'],
  },
};

/** In the order of their menu. */
export const SETTINGS_SECTIONS: readonly SettingsSection[] = SETTINGS_SECTION_IDS.map(findSection);

/**
 * Has to stay a function declaration: the list above calls it while the module loads, before this
 * line is reached, and a const arrow function would throw there. ABOUT is a const, so it has to
 * stay above that list. Each call gives a new object, so compare sections by id; their `settings`
 * and `keywords` are the table's own arrays.
 */
export function findSection(id: SettingsSectionId): SettingsSection {
  return { id, ...ABOUT[id] };
}

/** The preference that holds the open section. */
export const SETTINGS_SECTION_KEY = 'ui.settingsSection';

/** Opens the section when Settings is open, and else the next time. */
export function openSection(id: SettingsSectionId): void {
  // This write is all that happens here, so the page has to take its section from the same key.
  writePersistentState(SETTINGS_SECTION_KEY, id);
}

/** Earlier versions kept an open tab where there are sections today. */
const SECTION_FOR_OLD_TAB: ReadonlyMap<unknown, SettingsSectionId> = new Map([
  ['general', 'appearance'],
  ['sierra', 'import'],
  ['screenshots', 'screenshots'],
  ['backup', 'backup'],
  ['commissions', 'accounts'],
  ['tags', 'tags'],
  ['deleted', 'deleted'],
]);

/** The section that Settings opens on while none is stored. */
export function firstSection(): SettingsSectionId {
  // Reading the storage can throw where access is denied, and so can parsing a text that isn't
  // JSON. Neither may keep Settings from opening.
  try {
    // With nothing stored, 'null' gives JSON.parse a text it can read, and the result is a key
    // that the map doesn't hold. The old tab is only read here, not removed.
    const oldTab: unknown = JSON.parse(window.localStorage.getItem('ui.settingsTab') ?? 'null');
    // The parsed value can be of any type, which is why the map takes unknown keys. "sierra" gives
    // import and "commissions" gives accounts, while a number or a tab that isn't listed gives
    // appearance.
    return SECTION_FOR_OLD_TAB.get(oldTab) ?? 'appearance';
  } catch {
    // A bare word without JSON quotes ends up here, and opens the same section as no old tab at
    // all.
    return 'appearance';
  }
}
