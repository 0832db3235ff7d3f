import type { CDPSession, Protocol } from 'puppeteer-core';
import type { OpenFileOptions } from '../host';
import { filePath } from './filePath';

/** Shows the browser's own file chooser and answers the paths of the chosen files; none when it was closed. */
export async function chooseFiles(
  session: CDPSession,
  { filters = [], multiple = false }: OpenFileOptions,
): Promise<string[]> {
  const accept = filters.flatMap(({ extensions }) => extensions.map((extension) => `.${extension}`)).join();
  const chooser: Protocol.Runtime.EvaluateRequest = {
    expression: `(${askForFiles})(${JSON.stringify(accept)}, ${multiple})`,
    userGesture: true,
    awaitPromise: true,
  };
  // A person may take as long as they like.
  const { result } = await session.send('Runtime.evaluate', chooser, { timeout: 0 });
  const { result: members } = await session.send('Runtime.getProperties', {
    objectId: result.objectId ?? '',
    ownProperties: true,
  });
  const files = members.flatMap(({ value }) => (value?.className === 'File' ? [value.objectId ?? ''] : []));
  return Promise.all(files.map((file) => filePath(session, file)));
}

/** Runs in the page. */
function askForFiles(accept: string, multiple: boolean): Promise<File[]> {
  return new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple });
    const answer = () => resolve([...(input.files ?? [])]);
    input.addEventListener('change', answer);
    input.addEventListener('cancel', answer);
    input.click();
  });
}
