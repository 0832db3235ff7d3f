/*
 * Gives a section id its icon, and a general one to an id that the table doesn't hold.
 */
import {
  Activity,
  AppWindow,
  CalendarDays,
  Camera,
  ChartCandlestick,
  DatabaseBackup,
  FileDown,
  FileText,
  Images,
  LifeBuoy,
  type LucideIcon,
  Palette,
  Receipt,
  RefreshCw,
  Settings,
  Shapes,
  ShieldCheck,
  Table2,
  Tags,
  Trash2,
  User,
} from 'lucide-react';

/**
 * Keyed by plain strings and partial, so the compiler doesn't tell when a section has no entry; it
 * then shows the Settings icon from the fallback below.
 */
const SECTION_ICONS: Partial<Record<string, LucideIcon>> = {
  profile: User,
  appearance: Palette,
  dates: CalendarDays,
  symbols: Shapes,
  tradesTable: Table2,
  window: AppWindow,
  reports: FileText,
  accounts: Receipt,
  risk: ShieldCheck,
  tags: Tags,
  import: FileDown,
  study: ChartCandlestick,
  mfeMae: Activity,
  screenshots: Images,
  autoShots: Camera,
  backup: DatabaseBackup,
  deleted: Trash2,
  updates: RefreshCw,
  help: LifeBuoy,
};

export function sectionIcon(id: string): LucideIcon {
  return SECTION_ICONS[id] ?? Settings;
}
