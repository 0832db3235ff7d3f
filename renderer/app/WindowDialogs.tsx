/*
 * Mounts the dialogs and notices that belong to the window rather than to one page. The setup
 * wizard stands only while `setup.isOpen` holds, and the import dialog only while
 * `tradesList.outcome` is set, a state the parent owns and hands in. The other four stay mounted
 * throughout, so the shortcut in `FindAnywhere` is listened for on whichever page is open.
 */
import type { WhyHidden } from '../journal/filter/whyHidden';
import type { PageId } from '../journal/pages';
import { AutoImportConfirm } from '../settings/import/AutoImportConfirm';
import { AutoImportNotice } from '../settings/import/AutoImportNotice';
import { ImportDialog } from '../settings/import/ImportDialog';
import type { TradesListImport } from '../settings/import/useTradesListImport';
import { SetupWizard } from '../settings/setup/SetupWizard';
import { useSetupWizard } from '../settings/setup/useSetupWizard';
import { FindAnywhere } from './finder/FindAnywhere';
import { MissingDialogNotice } from './MissingDialogNotice';

type WindowDialogsProps = { tradesList: TradesListImport; whyHidden: WhyHidden; navigate: (page: PageId) => void };

/** What can stand over any page. */
export function WindowDialogs({ tradesList, whyHidden, navigate }: WindowDialogsProps) {
  const setup = useSetupWizard();
  return (
    <>
      {setup.isOpen && (
        <SetupWizard
          onClose={() => {
            // Whatever makes the wizard call `onClose`, the trader lands on the dashboard and not
            // on the page that was underneath.
            setup.close();
            navigate('dashboard');
          }}
        />
      )}
      {tradesList.outcome && (
        <ImportDialog outcome={tradesList.outcome} whyHidden={whyHidden} onClose={tradesList.close} />
      )}
      <AutoImportNotice whyHidden={whyHidden} />
      <AutoImportConfirm />
      <MissingDialogNotice />
      <FindAnywhere navigate={navigate} />
    </>
  );
}
