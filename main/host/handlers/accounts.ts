/*
 * Connects the page's requests about accounts, prop reports and edges to the store, which works on
 * the one journal taken from the services. An argument that comes from the page is checked before
 * it reaches the store, and a wrong shape throws, so the call fails. Edits of accounts and edges
 * run through attempt instead, so a refusal by the store comes back as an answer beside the list
 * as it stands after the attempt.
 */
import { IPC_CHANNELS } from '../../../bridge/channels';
import {
  type AccountCommand,
  isAccountCommand,
  isAccountNameList,
  isPropRemovalList,
  type PropRemoval,
} from '../../../shared/accounts/accounts';
import { isEdgeCommand } from '../../../shared/edge/edges';
import {
  AccountError,
  addAccount,
  deleteAccount,
  listAccounts,
  listDeletedAccounts,
  purgeAccounts,
  renameAccount,
  restoreAccounts,
  setAccountProp,
  setAccountSim,
  setInitialBalance,
} from '../../store/accounts/accounts';
import type { Journal } from '../../store/database';
import { applyEdgeCommand, EdgeError, listEdges } from '../../store/edges';
import { listPropRemovals, listPropReports, removePropReports } from '../../store/propReports';
import type { Services } from '../services';
import { attempt } from './attempt';
import type { ScreenshotFiles } from './needs';

/** Accounts, the reports kept of deleted ones, and the saved edges. */
export function registerAccountHandlers(services: Services & ScreenshotFiles): void {
  const { journal, handle, deleteScreenshotFiles } = services;

  handle(IPC_CHANNELS.editAccount, (command) => {
    if (!isAccountCommand(command)) throw new Error('Invalid account change');
    // An AccountError turns into ok: false with its message, and the list below is still sent. Any
    // other error leaves the handler here.
    const outcome = attempt(AccountError, () => applyAccountCommand(journal, command));
    return { ...outcome, accounts: listAccounts(journal) };
  });

  handle(IPC_CHANNELS.listDeletedAccounts, () => listDeletedAccounts(journal));
  handle(IPC_CHANNELS.restoreAccounts, (names) => restoreAccounts(journal, checkedNames(names)));
  // The store purges first and its result names the files to delete, so a purge that throws leaves
  // the files alone.
  handle(IPC_CHANNELS.purgeAccounts, (names) => deleteScreenshotFiles(purgeAccounts(journal, checkedNames(names))));

  handle(IPC_CHANNELS.listPropRemovals, () => listPropRemovals(journal));
  // Leaving the argument out is allowed and goes on as undefined. Anything else, the text 'A' for
  // instance, has to pass the check.
  handle(IPC_CHANNELS.listPropReports, (removals) =>
    listPropReports(journal, removals === undefined ? removals : checkedRemovals(removals)),
  );
  handle(IPC_CHANNELS.removePropReports, (removals) => removePropReports(journal, checkedRemovals(removals)));

  handle(IPC_CHANNELS.listEdges, () => listEdges(journal));
  handle(IPC_CHANNELS.editEdges, (command) => {
    if (!isEdgeCommand(command)) throw new Error('Invalid edge change');
    const outcome = attempt(EdgeError, () => applyEdgeCommand(journal, command));
    return { ...outcome, edges: listEdges(journal) };
  });
}

/**
 * Expects a command that isAccountCommand has accepted. It returns nothing: a store function
 * refuses by throwing, which the attempt around this call catches.
 */
function applyAccountCommand(journal: Journal, command: AccountCommand): void {
  const { name } = command;
  switch (command.type) {
    case 'add':
      addAccount(journal, name);
      return;
    case 'rename':
      renameAccount(journal, name, command.displayName);
      return;
    case 'setInitialBalance':
      setInitialBalance(journal, name, command.amount);
      return;
    case 'setSim':
      setAccountSim(journal, name, command.isSim);
      return;
    case 'setProp':
      setAccountProp(journal, name, command.rules);
      return;
    case 'delete':
      deleteAccount(journal, name);
      return;
  }
}

/**
 * Runs while the arguments of the store call are worked out, so a bad list throws before the store
 * is reached.
 */
function checkedNames(names: unknown): string[] {
  if (!isAccountNameList(names)) throw new Error('Invalid accounts');
  return names;
}

function checkedRemovals(removals: unknown): PropRemoval[] {
  if (!isPropRemovalList(removals)) throw new Error('Invalid accounts');
  return removals;
}
