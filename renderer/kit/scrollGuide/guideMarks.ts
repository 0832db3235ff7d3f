/** Attributes by which a page tells its scroll guide what stands on it. */
export const GUIDE_NAME = 'data-guide';
/** The heading under which the element is listed. */
export const GUIDE_GROUP = 'data-guide-group';
/** On an element around others: the heading of those that have none of their own. */
export const GUIDE_SECTION = 'data-guide-section';
