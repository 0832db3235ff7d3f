/*
 * Makes a journal of ten years in a temporary folder, opens its database directly without starting
 * the program, and turns all of it into CSV and then JSON. The two run one after the other, so
 * neither slows the other down. The texts are not written to a file, so the times leave out saving
 * them.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type ExportText, makeText } from '../main/host/exports/exportText';
import { journalToJson } from '../main/host/exports/journalToJson';
import { tradesToCsv } from '../main/host/exports/tradesToCsv';
import { openDatabase } from '../main/store/database';
import { timeStandstill } from './standstill';
import { makeTenYears } from './tenYears';
import type { Timing } from './timing';

/** Exports a journal of ten years, and sees for how long at a stretch the back end answers nothing else. */
export async function benchExports(): Promise<Timing[]> {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-exports-'));
  try {
    makeTenYears(folder);
    const journal = openDatabase(join(folder, 'data', 'kestrune.db'));
    // With pluck each row comes as the bare id instead of an object, which gives the plain list of
    // numbers that the request needs.
    const tradeIds = journal.prepare<[], number>('SELECT id FROM trades').pluck().all();
    const request = { tradeIds, rMode: 'net' } as const;
    const exported = async (kind: string, text: ExportText): Promise<Timing[]> => {
      // The caller has already created the ExportText, so the clock covers just what makeText does
      // with it.
      const { ms, standstill } = await timeStandstill(() => makeText(text));
      return [
        { name: `text of all trades as ${kind}`, ms },
        { name: 'longest standstill of the back end meanwhile', ms: standstill },
      ];
    };
    const csv = await exported('CSV', tradesToCsv(journal, request, true));
    const json = await exported('JSON', journalToJson(journal, request));
    journal.close();
    return [...csv, ...json];
  } finally {
    rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}
