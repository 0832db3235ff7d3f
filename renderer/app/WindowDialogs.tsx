import type { PageId } from '../journal/pages';
import { AutoImportConfirm } from '../settings/import/AutoImportConfirm';
import { AutoImportNotice } from '../settings/import/AutoImportNotice';
import { ImportDialog } from '../settings/import/ImportDialog';
import type { TradesListImport } from '../settings/import/useTradesListImport';
import { SetupWizard } from '../settings/setup/SetupWizard';
import { useSetupWizard } from '../settings/setup/useSetupWizard';
import { FindAnywhere } from './finder/FindAnywhere';
import { MissingDialogNotice } from './MissingDialogNotice';

type WindowDialogsProps = { tradesList: TradesListImport; navigate: (page: PageId) => void };

/** What can stand over any page. */
export function WindowDialogs({ tradesList, navigate }: WindowDialogsProps) {
  const setup = useSetupWizard();
  return (
    <>
      {setup.isOpen && (
        <SetupWizard
          onClose={() => {
            setup.close();
            navigate('dashboard');
          }}
        />
      )}
      {tradesList.outcome && <ImportDialog outcome={tradesList.outcome} onClose={tradesList.close} />}
      <AutoImportNotice />
      <AutoImportConfirm />
      <MissingDialogNotice />
      <FindAnywhere navigate={navigate} />
    </>
  );
}
