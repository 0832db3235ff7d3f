/*
 * Lists the guides and two fixed entries in a dropdown. Choosing a guide or the support entry
 * stores a page id, and the help dialog is open exactly while one is stored; running setup again
 * leaves that state alone.
 */
import { BookOpen, CircleQuestionMark, LifeBuoy, Sparkles } from 'lucide-react';
import { useState } from 'react';
import { buttonClass } from '../kit/buttons/Button';
import { ContextMenuItem } from '../kit/menus/ContextMenuItem';
import { Dropdown } from '../kit/menus/Dropdown';
import { GUIDES } from '../settings/help/guides';
import { HelpDialog } from '../settings/help/HelpDialog';
import { runSetupAgain } from '../settings/runSetup';
import styles from './HelpMenu.module.css';

export function HelpMenu() {
  // Holds a guide's id or 'support'; null means that the dialog is closed.
  const [page, setPage] = useState<string | null>(null);
  return (
    <>
      <Dropdown
        label={<CircleQuestionMark aria-hidden="true" />}
        name="Help"
        title="Help"
        chevron={false}
        align="end"
        buttonClassName={buttonClass('quiet', styles.button)}
      >
        {(close) => {
          // Returns a handler instead of running anything, so it can be called while rendering. At
          // the click the menu closes first and then the action runs, so the menu doesn't stay
          // open over the dialog.
          const choose = (action: () => void) => () => {
            close();
            action();
          };
          return (
            <>
              {GUIDES.map(({ id, title }) => (
                <ContextMenuItem key={id} icon={BookOpen} onSelect={choose(() => setPage(id))}>
                  {title}
                </ContextMenuItem>
              ))}
              <hr />
              <ContextMenuItem icon={LifeBuoy} onSelect={choose(() => setPage('support'))}>
                Support and diagnostics
              </ContextMenuItem>
              <ContextMenuItem icon={Sparkles} onSelect={choose(runSetupAgain)}>
                Run setup again
              </ContextMenuItem>
            </>
          );
        }}
      </Dropdown>
      {page !== null && <HelpDialog page={page} onClose={() => setPage(null)} />}
    </>
  );
}
