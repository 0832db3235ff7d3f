import type { CDPSession } from 'puppeteer-core';
import { PAGE_ORIGIN } from '../../../bridge/wire';

/**
 * Evaluates an expression that the page itself has no right to, and answers its value. The permission holds for this
 * moment only.
 */
export async function askPage(session: CDPSession, permission: string, expression: string): Promise<unknown> {
  const allow = (setting: 'granted' | 'denied') =>
    session.send('Browser.setPermission', { permission: { name: permission }, setting, origin: PAGE_ORIGIN });
  await allow('granted');
  try {
    const { result, exceptionDetails } = await session.send('Runtime.evaluate', {
      expression,
      userGesture: true,
      awaitPromise: true,
      returnByValue: true,
    });
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
    return result.value;
  } finally {
    await allow('denied');
  }
}
