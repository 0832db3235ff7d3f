import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import {
  MAX_ADDED_FILES,
  type Screenshot,
  type ScreenshotAddResult,
  type ScreenshotOwner,
} from '../../../shared/trades/screenshots';
import { inBatches } from '../../kit/background/inBatches';
import { useLoaded } from '../../kit/background/useLoaded';

const FAILED = 'Something went wrong while adding screenshots. Please try again.';

/**
 * The screenshots of one owner; each change is made by the back end and shown as it answers. When `known`, the number in
 * the owner's record, changes, others may have come.
 */
export function useScreenshots(
  given: ScreenshotOwner,
  known: number | undefined,
  onCountChange: (count: number) => void,
) {
  const [owner] = useState(given);
  const { value, failed, setValue, reload } = useLoaded(() => kestrune.listScreenshots(owner), [owner, known]);
  const [problems, setProblems] = useState<readonly string[]>([]);
  const [adding, setAdding] = useState(false);

  const show = (shots: Screenshot[]) => {
    setValue(shots);
    onCountChange(shots.length);
  };

  async function add(ask: Promise<ScreenshotAddResult | null>): Promise<void> {
    setAdding(true);
    try {
      const answer = await ask;
      if (answer === null) return;
      show(answer.screenshots);
      setProblems(answer.problems);
    } catch (error) {
      console.error('Adding screenshots failed', error);
      setProblems([FAILED]);
    } finally {
      setAdding(false);
    }
  }

  return {
    shots: value ?? [],
    notLoaded: failed && value === null,
    reload,
    problems,
    adding,
    paste: () => void add(kestrune.pasteScreenshot(owner)),
    browse: () => void add(kestrune.browseScreenshots(owner)),
    drop: (files: readonly File[]) => void add(addFiles(owner, files)),
    async remove(id: number): Promise<void> {
      await kestrune.deleteScreenshot(id);
      // Its own answer is empty for a screenshot that was deleted elsewhere before.
      show(await kestrune.listScreenshots(owner));
    },
    async sortByTime(): Promise<void> {
      show(await kestrune.sortScreenshotsByTime(owner));
    },
    async saveCaption(id: number, caption: string): Promise<void> {
      await kestrune.updateScreenshotCaption(id, caption);
      reload();
    },
  };
}

/** Null when none of the files lies on a disk. */
async function addFiles(owner: ScreenshotOwner, files: readonly File[]): Promise<ScreenshotAddResult | null> {
  const paths = (await Promise.all(files.map((file) => kestrune.pathForFile(file)))).filter((path) => path !== '');
  const answers = await inBatches(paths, MAX_ADDED_FILES, (batch) => kestrune.addScreenshotFiles(owner, batch));
  const last = answers.at(-1);
  return last ? { ...last, problems: answers.flatMap(({ problems }) => problems) } : null;
}
