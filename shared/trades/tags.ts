import { isFiniteNumber, isId, isListOf, isOneOf, isRecord, isText, isWholeNumber } from '../values/checks';

/** In the order in which the lists are shown. */
export const TAG_GROUP_KINDS = ['strategy', 'pretrade', 'checklist', 'bias', 'session'] as const;
export type TagGroupKind = (typeof TAG_GROUP_KINDS)[number];

/** The kinds whose lists the trader adds, renames, deletes and orders, and whose items may be gauges. */
const CATEGORY_KINDS = ['checklist', 'session'] as const;
export type CategoryKind = (typeof CATEGORY_KINDS)[number];

/** Whether a list's items go on trading days; those of all other lists go on trades. */
export function isDayList(kind: TagGroupKind): boolean {
  return kind === 'bias' || kind === 'session';
}

export type Tag = {
  id: number;
  groupId: number;
  name: string;
  /** The highest score of a gauge; null for a plain item. */
  gaugeMax: number | null;
  lowerIsBetter: boolean;
  /** Stays where it was used, but can't be newly chosen. */
  retired: boolean;
};

export type TagGroup = { id: number; kind: TagGroupKind; name: string; singleChoice: boolean; tags: Tag[] };

export type TradeTagChange = { tradeId: number; tagId: number; selected: boolean; score: number | null };

export type TagItemSelection = { tagIds: number[]; groupIds: number[] };

/** A list or an item in the Deleted bin; items of a deleted list wait with their list. */
export type DeletedTagItem =
  | { kind: 'category'; id: number; name: string; itemCount: number; deletedAt: string }
  | { kind: 'item'; id: number; name: string; listName: string; deletedAt: string };

export type TagCommand =
  | { type: 'addGroup'; name: string; kind?: CategoryKind }
  | { type: 'renameGroup'; groupId: number; name: string }
  | { type: 'setSingleChoice'; groupId: number; singleChoice: boolean }
  | { type: 'deleteGroup'; groupId: number }
  | { type: 'reorderGroups'; groupIds: number[] }
  | { type: 'addTag'; groupId: number; name: string }
  | { type: 'renameTag'; tagId: number; name: string }
  | { type: 'setGauge'; tagId: number; gaugeMax: number | null; lowerIsBetter: boolean }
  | { type: 'setRetired'; tagId: number; retired: boolean }
  | { type: 'deleteTag'; tagId: number }
  | { type: 'deleteItems'; tagIds: number[]; groupIds: number[] }
  | { type: 'reorderTags'; groupId: number; tagIds: number[] };

const MAX_TAG_NAME_LENGTH = 80;
const MIN_GAUGE_MAX = 2;
const MAX_GAUGE_MAX = 100;

/** Beyond it a name isn’t even answered with what is wrong. */
export const MAX_SENT_NAME_LENGTH = 500;
const MAX_COMMAND_IDS = 500;
const MAX_SELECTED_IDS = 10_000;

export function isCategoryKind(value: unknown): value is CategoryKind {
  return isOneOf(value, CATEGORY_KINDS);
}

export function isTagCommand(value: unknown): value is TagCommand {
  if (!isRecord(value)) return false;
  switch (value.type) {
    case 'addGroup':
      return isName(value.name) && (value.kind === undefined || isCategoryKind(value.kind));
    case 'renameGroup':
      return isId(value.groupId) && isName(value.name);
    case 'setSingleChoice':
      return isId(value.groupId) && typeof value.singleChoice === 'boolean';
    case 'deleteGroup':
      return isId(value.groupId);
    case 'reorderGroups':
      return isIdList(value.groupIds);
    case 'addTag':
      return isId(value.groupId) && isName(value.name);
    case 'renameTag':
      return isId(value.tagId) && isName(value.name);
    case 'setGauge':
      return (
        isId(value.tagId) &&
        (value.gaugeMax === null || typeof value.gaugeMax === 'number') &&
        typeof value.lowerIsBetter === 'boolean'
      );
    case 'setRetired':
      return isId(value.tagId) && typeof value.retired === 'boolean';
    case 'deleteTag':
      return isId(value.tagId);
    case 'deleteItems':
      return isIdList(value.tagIds) && isIdList(value.groupIds);
    case 'reorderTags':
      return isId(value.groupId) && isIdList(value.tagIds);
    default:
      return false;
  }
}

export function isTradeTagChange(value: unknown): value is TradeTagChange {
  return (
    isRecord(value) &&
    isId(value.tradeId) &&
    isId(value.tagId) &&
    typeof value.selected === 'boolean' &&
    (value.score === null || isFiniteNumber(value.score))
  );
}

export function isTagItemSelection(value: unknown): value is TagItemSelection {
  return (
    isRecord(value) &&
    isListOf(value.tagIds, isId, MAX_SELECTED_IDS) &&
    isListOf(value.groupIds, isId, MAX_SELECTED_IDS)
  );
}

/** What is wrong with the name of a list, an item or a saved edge, in words for the trader. */
export function tagNameProblem(name: string): string | undefined {
  const { length } = name.trim();
  if (length === 0) return 'Enter a name.';
  if (length > MAX_TAG_NAME_LENGTH) return `Keep names to ${MAX_TAG_NAME_LENGTH} characters or fewer.`;
  return undefined;
}

export function gaugeMaxProblem(value: unknown): string | undefined {
  if (isWholeNumber(value, MIN_GAUGE_MAX, MAX_GAUGE_MAX)) return undefined;
  return `Use a whole number from ${MIN_GAUGE_MAX} to ${MAX_GAUGE_MAX}.`;
}

export function gaugeScoreProblem(score: unknown, gaugeMax: number): string | undefined {
  return isWholeNumber(score, 0, gaugeMax) ? undefined : `Enter a whole number from 0 to ${gaugeMax}.`;
}

function isName(value: unknown): value is string {
  return isText(value, MAX_SENT_NAME_LENGTH);
}

function isIdList(value: unknown): value is number[] {
  return isListOf(value, isId, MAX_COMMAND_IDS);
}
