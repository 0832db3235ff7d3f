import { kestrune } from '../../../bridge/client';
import type { PropPreset } from '../../../shared/prop/propPresets';
import { settingsRecord } from '../../kit/preferences/settingsRecord';
import { useSettingsRecord } from '../../kit/preferences/useSettingsRecord';

export const propPresetsRecord = settingsRecord(kestrune.getPropPresets, kestrune.setPropPresets);

/** The trader's own presets, with what is being saved of them; none until the first answer. */
export function usePropPresets(): readonly PropPreset[] {
  return useSettingsRecord(propPresetsRecord).value ?? NONE;
}

const NONE: readonly PropPreset[] = [];
