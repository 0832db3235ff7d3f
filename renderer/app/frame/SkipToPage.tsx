import { Button } from '../../kit/buttons/Button';
import { focusPage } from '../../kit/focus/focusPlace';
import styles from './SkipToPage.module.css';

/** The first stop of the Tab key, seen only while it has the focus: leads past the menu and the filters. */
export function SkipToPage() {
  return (
    <Button className={styles.skip} onClick={focusPage}>
      Skip to the page
    </Button>
  );
}
