/*
 * Draws the grip that moves an entry; the other button props are spread last, so they win over the
 * defaults before them.
 */
import { GripVertical } from 'lucide-react';
import type { ComponentProps } from 'react';
import { IconButton } from '../../kit/buttons/IconButton';

type DragHandleProps = { name: string } & Omit<ComponentProps<'button'>, 'name' | 'aria-label'>;

export function DragHandle({ name, ...drag }: DragHandleProps) {
  return <IconButton small icon={GripVertical} label={`Move ${name}`} title="Drag to reorder" {...drag} />;
}
