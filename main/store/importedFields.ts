import { type CoreFields, isCoreFields } from '../../shared/draft';

/** The fields that a trade came in with, kept since its first correction by hand; null when there are none to read. */
export function importedFields(originalJson: string | null): CoreFields | null {
  if (!originalJson) return null;
  try {
    const fields: unknown = JSON.parse(originalJson);
    return isCoreFields(fields) ? fields : null;
  } catch {
    return null;
  }
}
