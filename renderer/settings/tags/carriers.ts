import { isDayList, type TagGroup } from '../../../shared/trades/tags';
import { plural } from '../../../shared/values/format';

/** What the items of a list are put on: "161 days", "1 trade". */
export function carriers({ kind }: Pick<TagGroup, 'kind'>, count: number): string {
  return plural(count, isDayList(kind) ? 'day' : 'trade');
}
