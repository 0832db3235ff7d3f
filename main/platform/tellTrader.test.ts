/*
 * Checks that a message box which can't be shown costs no more than a second line on the console,
 * while the awaited call still resolves.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { tellTrader } from './tellTrader';

it.skipIf(process.platform === 'win32')('lets the program end when Windows refuses to show the message', async () => {
  const { platform } = process;
  Object.defineProperty(process, 'platform', { value: 'win32' });
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => {
    Object.defineProperty(process, 'platform', { value: platform });
    log.mockRestore();
  });
  // There is no PowerShell here.
  await tellTrader('No browser');
  // Compares first arguments only, since the second one is the error itself.
  expect(log.mock.calls.map(([text]) => text)).toEqual(['No browser', 'No message was shown']);
});
