import type { Account, AccountCommand } from '../../../shared/accounts/accounts';
import type { CommissionProduct } from '../../../shared/accounts/commissionProducts';
import type { CommissionSettings } from '../../../shared/accounts/commissions';

/** What the cards that set rates work on. */
export type RatesProps = {
  settings: CommissionSettings;
  accounts: readonly Account[];
  products: readonly CommissionProduct[];
  onChange: (edit: (now: CommissionSettings) => CommissionSettings) => void;
};

/** Changes an account; answers false when that was refused, which the section then says. */
export type RunAccountCommand = (command: AccountCommand) => Promise<boolean>;
