import { expect, it, vi } from 'vitest';
import { DEFAULT_AUTO_IMPORT } from '../../../shared/settings/autoImport';
import { DEFAULT_EXCURSION_SETTINGS } from '../../../shared/trades/excursions';
import { DEFAULT_DATA_FOLDER } from '../../sierra/dataFolders';
import { getAutoImport, getExcursionSettings, setAutoImport, setExcursionSettings } from '../../store/settings';
import { openTestJournal } from '../../store/testJournal';
import { keepOwnSettings } from './ownSettings';

const there = vi.hoisted(() => new Set<string>());
vi.mock('node:fs', async (importOriginal) => ({
  ...(await importOriginal<typeof import('node:fs')>()),
  existsSync: (path: string) => there.has(path),
}));

it('keeps the folder that lists are imported from by hand, where the backup’s journal watched none', () => {
  const [present, restored] = [openTestJournal(), openTestJournal()];
  const byHand = { ...DEFAULT_AUTO_IMPORT, folder: '/lists' };
  setAutoImport(present, byHand);
  setAutoImport(restored, { ...byHand, folder: '/lists of another PC' });
  keepOwnSettings(present, restored);
  expect(getAutoImport(restored)).toEqual(byHand);
});

it.each([
  { name: 'which another PC has elsewhere', found: [DEFAULT_DATA_FOLDER], dataFolder: null },
  { name: 'beside the one chosen before', found: [DEFAULT_DATA_FOLDER, 'D:\\Data'], dataFolder: 'D:\\Data' },
])('finds the price files in the usual Data folder, $name', ({ found, dataFolder }) => {
  for (const folder of found) there.add(folder);
  const [present, restored] = [openTestJournal(), openTestJournal()];
  setExcursionSettings(restored, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: 'D:\\Data' });
  keepOwnSettings(present, restored);
  expect(getExcursionSettings(restored).dataFolder).toBe(dataFolder);
});
