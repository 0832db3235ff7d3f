import { useEffect } from 'react';
import { kestrune } from '../../../bridge/client';
import type { PropPreset } from '../../../shared/prop/propPresets';
import { useLoaded } from '../../kit/background/useLoaded';

/** Window event: the journal holds other prop presets than before. */
export const PROP_PRESETS_CHANGED = 'kestrune:prop-presets-changed';

/** The trader's own presets as the journal holds them; none until the first answer. */
export function usePropPresets(): readonly PropPreset[] {
  const { value, reload } = useLoaded(kestrune.getPropPresets, []);
  useEffect(() => {
    window.addEventListener(PROP_PRESETS_CHANGED, reload);
    return () => window.removeEventListener(PROP_PRESETS_CHANGED, reload);
  }, [reload]);
  return value ?? NONE;
}

const NONE: readonly PropPreset[] = [];
