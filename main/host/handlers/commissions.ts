/*
 * Answers requests for the commission settings, for previews of changed commissions and for
 * writing them to the trades. A preview returns a plan and writes nothing. Applying goes through
 * one shared path that plans, takes a safety backup, plans again and then writes, so recomputing
 * and fixing follow the same order.
 */
import { IPC_CHANNELS } from '../../../bridge/channels';
import {
  type CommissionPlan,
  type CommissionSetup,
  isCommissionFix,
  isCommissionSettings,
} from '../../../shared/accounts/commissions';
import { listAccounts } from '../../store/accounts/accounts';
import { applyCommissionChanges, commissionChoices, planFix, planRecompute } from '../../store/accounts/commissions';
import { getCommissionSettings, setCommissionSettings } from '../../store/settings';
import { whileUnchanged } from '../../store/whileUnchanged';
import type { Services } from '../services';
import type { SafetyBackups } from './needs';

export function registerCommissionHandlers(services: Services & SafetyBackups): void {
  const { journal, handle, backUpBeforeChange } = services;

  // Nearly every page asks for it when it opens, and the balances and symbols take a look at every trade.
  const setup = whileUnchanged(
    journal,
    (): CommissionSetup => ({
      settings: getCommissionSettings(journal),
      accounts: listAccounts(journal),
      symbols: commissionChoices(journal).symbols,
    }),
  );
  // A function and not a stored plan, so that each call reads the settings of that moment.
  const recompute = () => planRecompute(journal, getCommissionSettings(journal));

  /** The plan is made anew, since the trader works on after its preview and while the backup is made. */
  const apply = async (
    plan: () => CommissionPlan,
  ): Promise<{ ok: true; changed: number } | { ok: false; message: string }> => {
    // With nothing to change, the answer comes before the backup, so no copy is made in vain.
    if (plan().changes.length === 0) return { ok: true, changed: 0 };
    const applied = await backUpBeforeChange(() => {
      // This plan decides what is written and counted. If the default rate went from 2 to 3 during
      // the backup, the trades get 3.
      const { changes } = plan();
      applyCommissionChanges(journal, changes);
      return changes.length;
    });
    if (applied.ok) return { ok: true, changed: applied.value };
    // Reached when the backup did not succeed, in which case the change above must not have run.
    return { ok: false, message: `Nothing was changed: the backup failed. ${applied.message}` };
  };

  handle(IPC_CHANNELS.getCommissionSetup, setup);
  handle(IPC_CHANNELS.setCommissionSettings, (settings) => {
    if (!isCommissionSettings(settings)) throw new Error('Invalid commission settings');
    setCommissionSettings(journal, settings);
    return setup();
  });

  handle(IPC_CHANNELS.previewRecompute, recompute);
  handle(IPC_CHANNELS.applyRecompute, () => apply(recompute));

  handle(IPC_CHANNELS.previewCommissionFix, (fix) => {
    if (!isCommissionFix(fix)) throw new Error('Invalid commission fix');
    return planFix(journal, fix);
  });
  handle(IPC_CHANNELS.applyCommissionFix, (fix) => {
    if (!isCommissionFix(fix)) throw new Error('Invalid commission fix');
    // The checked fix stays the same, but its plan is worked out at each call of this function, as
    // apply needs.
    return apply(() => planFix(journal, fix));
  });
}
