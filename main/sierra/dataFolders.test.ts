import { expect, it } from 'vitest';
import { dataFolderOf } from './dataFolders';

it.each([
  { picked: 'C:\\SierraChart\\Data\\Kestrune\\', folder: 'C:\\SierraChart\\Data' },
  { picked: 'D:\\SC2', folder: 'D:\\SC2\\Data' },
  { picked: 'D:\\SC2\\data', folder: 'D:\\SC2\\data' },
  { picked: '/mnt/sc/', folder: '/mnt/sc/Data' },
  { picked: 'E:\\Elsewhere', folder: 'E:\\Elsewhere' },
])('$picked stands for $folder', ({ picked, folder }) => {
  expect(dataFolderOf(picked, (path) => path === 'D:\\SC2' || path === '/mnt/sc')).toBe(folder);
});
