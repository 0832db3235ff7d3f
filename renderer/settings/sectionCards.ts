import type { ComponentType } from 'react';
import type { SectionProps } from './sectionProps';
import { UpdatesCard } from './updates/UpdatesCard';

/** The cards of each section, by its id, from top to bottom. */
export const SECTION_CARDS: Partial<Record<string, readonly ComponentType<SectionProps>[]>> = {
  updates: [UpdatesCard],
};
