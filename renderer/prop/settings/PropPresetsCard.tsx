/*
 * Lists the stored presets and turns what happens on a line into an edit of the whole list. Each
 * edit is a function of the list as it is when the edit is applied, passed through `save`, which
 * also handles failure. A rename takes a second path as well: the accounts filled from the preset
 * are worked out and handed to `onRenamed`, since they are tied to it by name alone.
 */
import { Plus } from 'lucide-react';
import { useState } from 'react';
import type { Account } from '../../../shared/accounts/accounts';
import { MAX_PROP_PRESETS, type PropPreset } from '../../../shared/prop/propPresets';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { onePress } from '../../kit/buttons/onePress';
import { newId } from '../../kit/newId';
import { useSettingsRecord } from '../../kit/preferences/useSettingsRecord';
import { SettingHelp } from '../../kit/rows/SettingHelp';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { PropPresetLine } from './PropPresetLine';
import styles from './PropPresetsCard.module.css';
import { copyOfPreset, followRename, NO_ROOM, newPreset } from './presetEdits';
import { propPresetsRecord } from './usePropPresets';

type PropPresetsCardProps = {
  /**
   * Searched on a rename for rules that were filled from the preset; accounts without prop rules
   * are passed over.
   */
  accounts: readonly Account[];
  /** Gets accounts whose rules name a preset anew. */
  onRenamed: (accounts: readonly Account[]) => void;
};

/** The trader's own prop-firm presets, each edit saved at once. */
export function PropPresetsCard({ accounts, onRenamed }: PropPresetsCardProps) {
  const { value: presets, change, reload } = useSettingsRecord(propPresetsRecord);
  // A single id, so opening one line folds the one that was open. The delete question works the
  // same way.
  const [openId, setOpenId] = useState<string | null>(null);
  const [deletingId, setDeletingId] = useState<string | null>(null);
  const [failed, setFailed] = useState(false);
  // Nothing shows until the presets are there. The return has to stay below the hooks, which must
  // run on each render.
  if (presets === null) return null;

  // Settles without rejecting when the change fails, so callers can drop the promise. A later
  // success takes the error message away.
  const save = (edit: (now: PropPreset[]) => PropPreset[]) =>
    change(edit).then(
      () => setFailed(false),
      () => {
        setFailed(true);
        // Fetches the stored presets again, so that the list matches what the message says of it.
        void reload();
      },
    );
  // Replaces the preset with the same id and leaves the others as they are in `now`. If it has
  // been deleted meanwhile, nothing matches and it does not come back.
  const put = (changed: PropPreset) =>
    void save((now) => now.map((preset) => (preset.id === changed.id ? changed : preset)));
  const add = (make: (id: string, now: PropPreset[]) => PropPreset) => {
    // The id is made before saving, so the new line can be marked open at once and shows its rules
    // when it appears.
    const id = `p${newId()}`;
    setOpenId(id);
    // `make` sees the current list, which gives the proposed name its number: with two presets
    // there, the new one is "Preset 3".
    void save((now) => [...now, make(id, now)]);
  };
  const isFull = presets.length >= MAX_PROP_PRESETS;

  return (
    <SettingsCard
      title="Prop firm presets"
      actions={
        <LinkButton
          icon={Plus}
          disabled={isFull}
          title={isFull ? NO_ROOM : undefined}
          onClick={onePress(() => add(newPreset))}
        >
          New preset
        </LinkButton>
      }
    >
      <div className={styles.block}>
        <SettingHelp>
          Your firms' rules, ready to use: pick one in a prop account's Firm list, or in Insights → Simulator.
        </SettingHelp>
        {failed && (
          <p role="alert" className="error small">
            That change couldn't be saved. These are your presets as they are stored.
          </p>
        )}
        {presets.length === 0 ? (
          <p className="muted">No presets yet.</p>
        ) : (
          <ul>
            {presets.map((preset) => (
              <PropPresetLine
                key={preset.id}
                preset={preset}
                isOpen={preset.id === openId}
                onOpen={(open) => setOpenId(open ? preset.id : null)}
                onRulesChange={(rules) => put({ ...preset, rules })}
                onRename={(name, before) => {
                  const renamed = { ...preset, name };
                  put(renamed);
                  // `presets` is still the list of this render, and followRename puts `before`
                  // back into it to find the accounts. The preset itself is saved even when the
                  // new name is empty or taken and no account can follow.
                  const followers = followRename(renamed, before, presets, accounts);
                  if (followers) onRenamed(followers);
                  // An empty list counts as taken: where no account used the preset, the line
                  // still goes on from the new name.
                  return followers !== null;
                }}
                onCopy={isFull ? null : () => add((id) => copyOfPreset(id, preset))}
                isDeleting={preset.id === deletingId}
                onDeleting={(deleting) => setDeletingId(deleting ? preset.id : null)}
                onDelete={() => {
                  // Closes the question first, without waiting for the deletion to be saved.
                  setDeletingId(null);
                  void save((now) => now.filter((other) => other.id !== preset.id));
                }}
              />
            ))}
          </ul>
        )}
      </div>
    </SettingsCard>
  );
}
