import { type CoreFields, isCoreFields } from '../../../shared/trades/draft';
import { parseJson } from '../../../shared/values/parseJson';

/** The fields that a trade came in with, kept since its first correction by hand; null when there are none to read. */
export function importedFields(originalJson: string | null): CoreFields | null {
  const fields = originalJson === null ? undefined : parseJson(originalJson);
  return isCoreFields(fields) ? fields : null;
}
