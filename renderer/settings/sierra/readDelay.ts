import { isDelay } from '../../../shared/settings/study';
import { typedNumber } from '../../../shared/values/typedNumber';

/** The seconds that a text means, in tenths; undefined when it is no delay. */
export function readDelay(text: string): number | undefined {
  const seconds = typedNumber(text) ?? Number.NaN;
  return isDelay(seconds) ? Math.round(seconds * 10) / 10 : undefined;
}
