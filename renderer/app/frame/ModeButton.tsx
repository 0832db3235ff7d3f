import { Moon, Sun } from 'lucide-react';
import { IconButton } from '../../kit/buttons/IconButton';

type ModeButtonProps = { mode: 'light' | 'dark'; onToggle: () => void };

export function ModeButton({ mode, onToggle }: ModeButtonProps) {
  const isDark = mode === 'dark';
  return (
    <IconButton icon={isDark ? Sun : Moon} label={`Switch to ${isDark ? 'light' : 'dark'} mode`} onClick={onToggle} />
  );
}
