/*
 * Draws the presets as a list of lines, with a field below that adds another. Each change of the
 * settings goes out through `onChange` as a function of the settings at that time, so the presets
 * themselves are not held here. The card keeps just two ids: the preset added last, whose line is
 * told to start open, and the one being deleted.
 */
import { useState } from 'react';
import { SettingHelp } from '../../kit/rows/SettingHelp';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { AddLine } from '../rows/AddLine';
import type { RatesProps } from './cardProps';
import lineStyles from './FoldedLine.module.css';
import { MAX_PRESET_NAME, PresetLine } from './PresetLine';

/** Named sets of rates that can be copied into several accounts. */
export function PresetsCard({ settings, accounts, products, onChange }: RatesProps) {
  const [addedId, setAddedId] = useState<string | null>(null);
  // One id for the whole list: marking a second preset takes the mark off the first.
  const [deletingId, setDeletingId] = useState<string | null>(null);

  const add = (text: string) => {
    const name = text.trim();
    // The milliseconds since 1970 in base 36, where 1000 would read `rs`. Unlike the name, the id
    // ties the line to its preset, so it is made once and used for both the settings and
    // `addedId`.
    const id = `preset-${Date.now().toString(36)}`;
    // Appends to `now.presets`, not to the presets of this render, so that an edit made in between
    // isn't lost. The new preset has no rates and no accounts yet.
    onChange((now) => ({ ...now, presets: [...now.presets, { id, name, rates: {}, accounts: [] }] }));
    setAddedId(id);
    return true;
  };

  return (
    <SettingsCard title="Commission presets">
      <div className={lineStyles.block}>
        <SettingHelp more="A preset is a set of round-turn rates per contract. Tick accounts in its Accounts list to copy the rates into those accounts; untick one to take them off again (it then uses the All accounts rates). Changing a preset's rate changes it on its ticked accounts. Trades already in your journal change only with Recompute.">
          Set rates once and copy them into several accounts.
        </SettingHelp>
        {settings.presets.length > 0 && (
          <ul>
            {settings.presets.map((preset) => (
              <PresetLine
                key={preset.id}
                preset={preset}
                accounts={accounts}
                products={products}
                onChange={onChange}
                startsOpen={preset.id === addedId}
                isDeleting={preset.id === deletingId}
                onDeleting={(on) => setDeletingId(on ? preset.id : null)}
              />
            ))}
          </ul>
        )}
        <AddLine
          label="New preset name"
          placeholder="New preset, e.g. Rithmic via Apex"
          maxLength={MAX_PRESET_NAME}
          onAdd={add}
        />
      </div>
    </SettingsCard>
  );
}
