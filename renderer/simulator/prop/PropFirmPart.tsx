/*
 * Shows the prop firm section: the results while the firm's rules are turned on, otherwise a short
 * explanation with a button that leads to the setup. The settings and their setter both come from
 * usePropSettings and go down to PropResults, so a change made among the results lands in the same
 * settings. PropResults is mounted only while settings.open is true, so its figures aren't worked
 * out before then.
 */
import { Button } from '../../kit/buttons/Button';
import { classNames } from '../../kit/styles/classNames';
import box from '../Box.module.css';
import { EdgeSection } from '../EdgeSection';
import { PropResults, type PropResultsProps } from './PropResults';
import { usePropSettings } from './usePropSettings';

/**
 * The two omitted props are supplied here, so a caller can't pass settings that differ from the
 * stored ones.
 */
type PropFirmPartProps = Omit<PropResultsProps, 'settings' | 'onSettingsChange'> & {
  /** Shows the firm's rules. */
  onConfigure: () => void;
};

export function PropFirmPart({ onConfigure, ...props }: PropFirmPartProps) {
  const [settings, change] = usePropSettings();
  return (
    <EdgeSection
      id="sim-prop"
      title="Prop firm"
      note="Your record and the simulated trades through a firm’s evaluation and funded account. Its rules are set in the Rules, under Prop firm."
      tools={settings.open && <Button onClick={onConfigure}>Edit prop rules</Button>}
    >
      {settings.open ? (
        <PropResults {...props} settings={settings} onSettingsChange={change} />
      ) : (
        <div className={classNames('card', box.box, box.off)} data-guide="Prop firm">
          <p>
            No prop firm’s rules applied. Turn on <b>Apply a prop firm’s rules</b> in the Rules to see your record and
            the simulated trades through an evaluation and funded account.
          </p>
          <Button onClick={onConfigure}>Set up a prop firm</Button>
        </div>
      )}
    </EdgeSection>
  );
}
