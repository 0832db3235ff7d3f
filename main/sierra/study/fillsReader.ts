import { parseJson } from '../../../shared/values/parseJson';
import { parseStudyFile } from './studyFile';
import { noFills, type StudyTrades, tradesFromStudy } from './studyTrades';

/** Answers the finished trades that a fills file has gained since the last call; the first time all of them. */
export type FillsReader = (bytes: Buffer, zone: string, now?: number) => StudyTrades;

/** Reads on from where the last reading ended, or from the start when the study wrote the file anew. */
export function fillsReader(): FillsReader {
  let known: Buffer = Buffer.alloc(0);
  let fills = noFills();
  return (bytes, zone, now) => {
    if (!known.equals(bytes.subarray(0, known.length))) {
      known = Buffer.alloc(0);
      fills = noFills();
    }
    const end = known.length + wholeLines(bytes.subarray(known.length));
    const text = bytes.toString('utf8', known.length, end);
    known = bytes.subarray(0, end);
    return tradesFromStudy(parseStudyFile(text), zone, fills, now);
  };
}

/** The length of the lines that are completely written; the last one may still lack its line end. */
function wholeLines(bytes: Buffer): number {
  const end = bytes.lastIndexOf('\n') + 1;
  return parseJson(bytes.toString('utf8', end)) === undefined ? end : bytes.length;
}
