/*
 * Shows one preset as a list item: a fold button, a name field that saves itself, a short summary,
 * and buttons to copy and delete. Rules, open state and the delete question all belong to the
 * parent and come back through callbacks. The one thing kept here is the name that the filled
 * accounts still go by, which can lag behind the name on show.
 */
import { ChevronDown, Copy, Trash2 } from 'lucide-react';
import { useState } from 'react';
import type { PresetRules, PropPreset } from '../../../shared/prop/propPresets';
import { MAX_FIRM_NAME } from '../../../shared/prop/propRules';
import { IconButton } from '../../kit/buttons/IconButton';
import { onePress } from '../../kit/buttons/onePress';
import { Question } from '../../kit/dialogs/Question';
import { SavedField } from '../../kit/fields/SavedField';
import { PropRulesFields } from '../rules/PropRulesFields';
import styles from './PropPresetsCard.module.css';
import { isProposedName, NO_ROOM, presetFacts } from './presetEdits';

type PropPresetLineProps = {
  preset: PropPreset;
  isOpen: boolean;
  onOpen: (isOpen: boolean) => void;
  /**
   * Gets the whole set of rules, which replaces the preset's former set.
   */
  onRulesChange: (rules: PresetRules) => void;
  /** Answers whether the accounts filled from the preset, which know it by the name `before`, have taken the new one. */
  onRename: (name: string, before: string) => boolean;
  /** Null while there is no room for another preset. */
  onCopy: (() => void) | null;
  isDeleting: boolean;
  onDeleting: (isDeleting: boolean) => void;
  /**
   * Runs once the question is answered; closing the question is then up to the parent, as
   * `onDeleting(false)` is called on cancel alone.
   */
  onDelete: () => void;
};

export function PropPresetLine(props: PropPresetLineProps) {
  const { preset, isOpen, onOpen, onRulesChange, onRename, onCopy, isDeleting, onDeleting, onDelete } = props;
  const { name, rules } = preset;
  // Starts as the stored name and does not follow it on later renders. It survives a rename
  // because the parent keys the line by preset id.
  const [known, setKnown] = useState(name);
  return (
    <li>
      <div className={styles.line}>
        <IconButton
          icon={ChevronDown}
          className={styles.fold}
          label={isOpen ? 'Hide the rules' : 'Show the rules'}
          aria-expanded={isOpen}
          aria-description={name}
          onClick={() => onOpen(!isOpen)}
        />
        <SavedField
          aria-label="Preset name"
          data-typed-anew={isProposedName(name) || undefined}
          placeholder="Firm name"
          maxLength={MAX_FIRM_NAME}
          stored={name}
          write={String}
          read={String}
          onSave={(next) => {
            // Moves on only when the accounts took the name. From "Firm A" to an empty name the
            // answer is false and `known` stays "Firm A", so a later "Firm B" still finds the
            // accounts filled under "Firm A".
            if (onRename(next, known)) setKnown(next);
          }}
          whole
        />
        <span className="muted small">{presetFacts(preset)}</span>
        <IconButton
          icon={Copy}
          title={onCopy ? 'Copy this preset' : NO_ROOM}
          label={`Copy ${name}`}
          disabled={onCopy === null}
          onClick={onePress(() => onCopy?.())}
        />
        <IconButton
          icon={Trash2}
          title="Delete this preset"
          label={`Delete ${name}`}
          onClick={() => onDeleting(true)}
        />
      </div>
      {isDeleting && (
        <Question answer="Delete" onAnswer={onDelete} onCancel={() => onDeleting(false)}>
          Delete “{name}”? Accounts filled from it keep their rules.
        </Question>
      )}
      {isOpen && <PropRulesFields rules={rules} onChange={onRulesChange} />}
    </li>
  );
}
