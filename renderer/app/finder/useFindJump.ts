/*
 * Carries out a jump: it chooses the tab or section, opens the page, then waits for the element to
 * appear and be lit. Entries without a find key or setting name end at the opened page. If the
 * wait runs out, a notice is set, and the effect clears it after `NOTICE_MS`.
 */
import { useEffect, useState } from 'react';
import { chooseEdgeTab } from '../../insights/useEdgeTab';
import type { PageId } from '../../journal/pages';
import { chooseReportsTab } from '../../reports/useReportsTab';
import { openSection } from '../../settings/settingsSections';
import type { FindEntry } from './findIndex';
import { byFindKey, bySettingName, flashWhenShown, type Locate } from './flash';

const NOTICE_MS = 4500;

/** Takes the trader to what the finder found. The notice says when it isn't on its page. */
export function useFindJump(navigate: (page: PageId) => void) {
  const [notice, setNotice] = useState<{ text: string } | null>(null);

  useEffect(() => {
    if (notice === null) return;
    const timer = setTimeout(() => setNotice(null), NOTICE_MS);
    return () => clearTimeout(timer);
  }, [notice]);

  const jumpTo = async (entry: FindEntry): Promise<void> => {
    setNotice(null);
    // Tab and section are chosen before `navigate`, so that the page can open on the right one.
    if (entry.edgeTab) chooseEdgeTab(entry.edgeTab);
    if (entry.reportsTab) chooseReportsTab(entry.reportsTab);
    if (entry.settings) openSection(entry.settings.section);
    navigate(entry.page);
    const locate = locatorOf(entry);
    // When a newer jump starts waiting, the older promise never settles, so the older jump can't
    // put up a late notice.
    if (locate !== null && !(await flashWhenShown(locate))) setNotice({ text: missingText(entry) });
  };
  return { jumpTo, notice: notice?.text ?? null };
}

function locatorOf({ find, settings }: FindEntry): Locate | null {
  if (find !== undefined) return byFindKey(find);
  return settings?.setting === undefined ? null : bySettingName(settings.setting);
}

function missingText({ label, find }: FindEntry): string {
  return find?.startsWith('pane:')
    ? `${label} is hidden on the Dashboard. Customize the Dashboard to show it.`
    : `${label} isn't shown right now (it appears when there's something to show).`;
}
