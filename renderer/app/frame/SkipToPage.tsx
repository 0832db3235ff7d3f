import { Button } from '../../kit/buttons/Button';
import styles from './SkipToPage.module.css';

/** The first stop of the Tab key, seen only while it has the focus: leads past the menu and the filters. */
export function SkipToPage() {
  const skip = () => document.querySelector<HTMLElement>('main :is(button, input, [tabindex="0"])')?.focus();
  return (
    <Button className={styles.skip} onClick={skip}>
      Skip to the page
    </Button>
  );
}
