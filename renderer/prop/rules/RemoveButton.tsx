import { Trash2 } from 'lucide-react';
import { IconButton } from '../../kit/controls/IconButton';
import { onePress } from '../../kit/controls/onePress';

type RemoveButtonProps = { label: string; onClick: () => void; title?: string };

export function RemoveButton({ label, onClick, title = 'Remove' }: RemoveButtonProps) {
  return <IconButton icon={Trash2} title={title} label={label} onClick={onePress(onClick)} />;
}
