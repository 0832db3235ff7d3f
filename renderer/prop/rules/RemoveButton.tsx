/*
 * The bin button that takes a line off a list; `label` says which line is meant, while `title` can
 * stay general.
 */
import { Trash2 } from 'lucide-react';
import { IconButton } from '../../kit/buttons/IconButton';
import { onePress } from '../../kit/buttons/onePress';

type RemoveButtonProps = { label: string; onClick: () => void; title?: string };

export function RemoveButton({ label, onClick, title = 'Remove' }: RemoveButtonProps) {
  return <IconButton icon={Trash2} title={title} label={label} onClick={onePress(onClick)} />;
}
