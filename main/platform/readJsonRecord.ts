import { readFileSync } from 'node:fs';
import { isRecord, type KeyedRecord } from '../../shared/values/checks';
import { insist } from './fileSteps';

/** The record that a small JSON file holds; undefined when it isn't there or can't be read. */
export function readJsonRecord(file: string): KeyedRecord | undefined {
  try {
    const stored: unknown = JSON.parse(insist(() => readFileSync(file, 'utf8')));
    return isRecord(stored) ? stored : undefined;
  } catch {
    return undefined;
  }
}
