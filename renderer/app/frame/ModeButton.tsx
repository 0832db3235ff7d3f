/*
 * Switches to the opposite of the mode now in effect; icon and label show the mode a click leads
 * to, not the present one.
 */
import { Moon, Sun } from 'lucide-react';
import { IconButton } from '../../kit/buttons/IconButton';
import { useColorMode, useResolvedMode } from '../../kit/display/colorMode';

export function ModeButton() {
  const [colorMode, setColorMode] = useColorMode();
  const isDark = useResolvedMode(colorMode) === 'dark';
  const other = isDark ? 'light' : 'dark';
  return (
    <IconButton icon={isDark ? Sun : Moon} label={`Switch to ${other} mode`} onClick={() => setColorMode(other)} />
  );
}
