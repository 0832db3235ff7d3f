import { type RunTool, runTool } from '../runTool';

/**
 * Whether the short date of Windows begins with the month. Node knows the language of the regional format, but not the
 * short date that somebody has chosen in its place.
 */
export async function isMonthFirstWindows(run: RunTool = runTool): Promise<boolean> {
  const { output } = await run('reg.exe', ['query', 'HKCU\\Control Panel\\International', '/v', 'sShortDate']);
  // The name of the day may stand before it.
  return /REG_SZ\s+(d{3,4})?[^dMy]*M/.test(output);
}
