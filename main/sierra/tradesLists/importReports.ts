import type { AutoImportResult } from '../../../shared/settings/autoImport';

/** What the folder watch has to say, told to the page where it is news to the trader. */
export type ImportReports = {
  last(): AutoImportResult | null;
  imported(result: Extract<AutoImportResult, { ok: true }>): void;
  /** A failure is told once while it repeats. */
  failed(message: string): void;
  /** A folder answers again; tells so when its failure was told. */
  returned(folder: string, failure: string): void;
};

export function importReports(push: (result: AutoImportResult) => void): ImportReports {
  let last: AutoImportResult | null = null;
  // Those since the last success: two missing folders take turns at every look.
  const told = new Set<string>();
  const report = (result: AutoImportResult, isNews: boolean) => {
    last = result;
    if (isNews) push(result);
  };
  const now = () => new Date().toISOString();
  return {
    last: () => last,
    imported(result) {
      told.clear();
      report(result, result.added > 0);
    },
    failed(message) {
      report({ ok: false, at: now(), message }, !told.has(message));
      told.add(message);
    },
    returned(folder, failure) {
      if (told.delete(failure)) report({ ok: true, at: now(), fileName: '', added: 0, returned: folder }, true);
    },
  };
}
