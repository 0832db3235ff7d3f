/*
 * Draws the card for the app's looks, where each control writes its preference as soon as it is
 * used. Colour mode, menu position, menu collapse and contrast come from hooks of their own, while
 * accent, typeface, font step and density are fields of one display object. A change to one of
 * those fields stores a copy of the whole object with that field replaced. The card keeps no state
 * itself, and FontSize only reports the step it wants for the card to store.
 */
import { Button } from '../../kit/buttons/Button';
import { COLOR_MODES, useColorMode, useContrastChoice } from '../../kit/display/colorMode';
import { ACCENTS, DENSITIES, FONT_STEPS, TYPEFACES } from '../../kit/display/displayPrefs';
import { NAV_POSITIONS, useNavCollapsed, useNavPosition } from '../../kit/display/navPosition';
import { useDisplayPrefs } from '../../kit/display/useDisplayPrefs';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { ChoiceRow } from '../rows/ChoiceRow';
import { SwitchRow } from '../rows/SwitchRow';
import styles from './AppearanceCard.module.css';

export function AppearanceCard() {
  // The row offers this preference's whole value, so the setter can be its onChange as it stands,
  // with no merging.
  const [colorMode, setColorMode] = useColorMode();
  const [navPosition, setNavPosition] = useNavPosition();
  // Separate from the menu position, so the collapse button is there whichever position is chosen.
  const [collapsed, setCollapsed] = useNavCollapsed();
  const [followContrast, setFollowContrast] = useContrastChoice();
  // Every write spreads display first. Without the spread, choosing an accent would drop the
  // typeface, font step and density from the object.
  const [display, setDisplay] = useDisplayPrefs();

  return (
    <SettingsCard title="Appearance">
      <ChoiceRow
        label="Mode"
        help="Light, dark, or follow your Windows setting."
        options={COLOR_MODES}
        value={colorMode}
        onChange={setColorMode}
      />
      <ChoiceRow
        label="Colour theme"
        help="Kestrune's original colours, green, or blue with profits in sky blue."
        more="Original: the blue accent with green profits and red losses from before the redesign, on the new page and card colours."
        options={ACCENTS}
        value={display.accent}
        onChange={(accent) => setDisplay({ ...display, accent })}
      />
      <ChoiceRow
        label="Font"
        help="Arial, or Inter with figures in JetBrains Mono."
        more="Arial everywhere, or Inter for text with figures in JetBrains Mono so numbers line up."
        options={TYPEFACES}
        value={display.typeface}
        onChange={(typeface) => setDisplay({ ...display, typeface })}
      />
      <ChoiceRow
        label="Menu position"
        help="Pages across the top, or down the left side."
        more="The left menu has a button at its bottom that shrinks it to icons."
        options={NAV_POSITIONS}
        value={navPosition}
        onChange={setNavPosition}
      />
      <SettingRow label="Menu bar" help="Collapse to icons only to gain space.">
        <Button onClick={() => setCollapsed(!collapsed)}>{collapsed ? 'Expand' : 'Collapse'}</Button>
      </SettingRow>
      <SwitchRow
        label="Follow Windows contrast theme"
        help="Use your Windows high-contrast colours."
        more="Kestrune's own colours are replaced, profit and loss colours included."
        checked={followContrast}
        onChange={setFollowContrast}
      />
      <SettingRow
        label="Font size"
        help="Makes all text bigger or smaller."
        more="The screens grow or shrink with the text."
      >
        <FontSize step={display.fontStep} onChange={(fontStep) => setDisplay({ ...display, fontStep })} />
      </SettingRow>
      <ChoiceRow
        label="Table density"
        help="How tightly the rows of the trade tables are spaced."
        options={DENSITIES}
        value={display.density}
        onChange={(density) => setDisplay({ ...display, density })}
      />
    </SettingsCard>
  );
}

/**
 * Holds no step of its own: a click reports one less or one more, and the new figure shows once
 * the parent passes it back in.
 */
function FontSize({ step, onChange }: { step: number; onChange: (step: number) => void }) {
  // The comparison takes in values past the limit too, so a step below the minimum still disables
  // Smaller and leaves Bigger as the way back. The same flag supplies the title that explains the
  // disabled button.
  const isSmallest = step <= FONT_STEPS.min;
  const isBiggest = step >= FONT_STEPS.max;
  // The step is shown as a signed offset: 2 reads as +2, while 0 and -1 are printed as they are.
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset can't lay its content out in a row
    <div role="group" aria-label="Font size" className={styles.stepper}>
      <Button
        disabled={isSmallest}
        title={isSmallest ? 'This is the smallest size' : undefined}
        onClick={() => onChange(step - 1)}
      >
        Smaller
      </Button>
      <output className="number">{step > 0 ? `+${step}` : step}</output>
      <Button
        disabled={isBiggest}
        title={isBiggest ? 'This is the biggest size' : undefined}
        onClick={() => onChange(step + 1)}
      >
        Bigger
      </Button>
    </div>
  );
}
