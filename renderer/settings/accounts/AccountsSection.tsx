/*
 * Loads the commission settings, symbols and accounts as one record and lays out the cards that
 * work on them. Rates and presets are edited through record.change, while accounts are edited by
 * commands over the bridge. After a command, or after a card has changed past trades, both the
 * journal and the record are read again, so that balances and counts agree with the trades.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { Account, AccountCommand } from '../../../shared/accounts/accounts';
import { commissionProducts } from '../../../shared/accounts/commissionProducts';
import type { CommissionSettings, CommissionSetup } from '../../../shared/accounts/commissions';
import { awaitsRecompute } from '../../../shared/accounts/lacksCommissions';
import { UNNAMED_ACCOUNT } from '../../journal/accountChoices';
import { useJournal } from '../../journal/journal';
import { Notice } from '../../kit/messages/Notice';
import { type ShownSettings, useSettingsRecord } from '../../kit/preferences/useSettingsRecord';
import { PropPresetsCard } from '../../prop/settings/PropPresetsCard';
import { PropReportsCard } from '../../prop/settings/PropReportsCard';
import { WhenLoaded } from '../rows/WhenLoaded';
import type { SectionProps } from '../sectionProps';
import { type Pointed, usePointAt } from '../usePointAt';
import styles from './AccountsSection.module.css';
import { commissionRecord } from './commissionRecord';
import { FixCard } from './FixCard';
import { PresetsCard } from './PresetsCard';
import { RatesCard } from './RatesCard';
import { RECOMPUTE, RecomputeCard } from './RecomputeCard';
import { useKeptPlaces } from './useKeptPlaces';

/** The trader's accounts, what they pay in commissions, and the two ways to put past trades right. */
export function AccountsSection({ allTrades }: SectionProps) {
  const record = useSettingsRecord(commissionRecord);
  const { reload } = record;
  // The trades that the record on screen was loaded with, compared by identity. On the first run
  // they are the same, so nothing is loaded twice; a new array later brings one reload.
  const counted = useRef(allTrades);
  // An import or a trade logged meanwhile changes the balances shown here.
  useEffect(() => {
    if (counted.current === allTrades) return;
    counted.current = allTrades;
    void reload();
  }, [allTrades, reload]);

  return (
    <WhenLoaded record={record}>{(setup) => <Cards record={record} setup={setup} allTrades={allTrades} />}</WhenLoaded>
  );
}

/**
 * The setup is the loaded content of the record, so the cards need not deal with a record that is
 * still on its way.
 */
type CardsProps = SectionProps & { record: ShownSettings<CommissionSetup>; setup: CommissionSetup };

function Cards({ record, setup, allTrades }: CardsProps) {
  const { reloadJournal } = useJournal();
  const { settings, symbols } = setup;
  const { customSymbols } = settings;
  const products = useMemo(() => commissionProducts([...symbols, ...customSymbols], symbols), [symbols, customSymbols]);
  // Until the trades are there, the check runs on an empty list.
  const isDue = useMemo(() => awaitsRecompute(allTrades ?? [], settings), [allTrades, settings]);
  const inPlace = useKeptPlaces(setup.accounts);
  // The name for an unnamed account is filled in here, so the cards can show displayName as it
  // comes. PropPresetsCard gets the accounts without it.
  const accounts = useMemo(
    () => inPlace.map((account) => ({ ...account, displayName: account.displayName || UNNAMED_ACCOUNT })),
    [inPlace],
  );
  // Holds the message of the latest command to answer: a success clears an earlier refusal.
  const [refusal, setRefusal] = useState<string | null>(null);
  // In a small window the preview stands far below the rates.
  const [pointed, setPointed] = useState<Pointed | null>(null);
  usePointAt(pointed);

  // Cards see only the settings, and the rest of the record is carried over untouched. They hand
  // in a function rather than a finished value, so that an edit builds on the settings it is
  // given.
  const change = (edit: (now: CommissionSettings) => CommissionSettings) =>
    record.change((now) => ({ ...now, settings: edit(now.settings) }));
  // The promise returned is that of the record; the journal's reload is started but not waited
  // for.
  const tradesChanged = () => {
    reloadJournal();
    return record.reload();
  };
  // A refused command is followed by a reload too, which puts the stored values back on screen.
  // The result tells the caller whether the edit was taken.
  const runCommand = async (command: AccountCommand) => {
    const answer = await kestrune.editAccount(command);
    setRefusal(answer.ok ? null : answer.message);
    await tradesChanged();
    return answer.ok;
  };
  // Sends one command for each changed account without waiting for the one before.
  const putRules = (changed: readonly Account[]) => {
    for (const { name, prop } of changed) void runCommand({ type: 'setProp', name, rules: prop });
    // Shown at once: the press that brought them may be one on their rules, and builds on what is shown.
    const rules = new Map(changed.map(({ name, prop }) => [name, prop]));
    // An account that is not among the changed ones keeps its rules: with A changed out of A and
    // B, B stays as it was.
    const put = (account: Account) => ({ ...account, prop: rules.get(account.name) ?? account.prop });
    if (changed.length > 0) void record.change((now) => ({ ...now, accounts: now.accounts.map(put) }));
  };

  // A preview of what past trades would become waits for rates that are still being saved.
  const saved = record.saving ? null : setup;
  // The rates card gets a way to the recompute card only while a recompute is due, and null
  // otherwise.
  return (
    <div className={styles.columns}>
      <div>
        <RatesCard
          settings={settings}
          accounts={accounts}
          products={products}
          onChange={change}
          runCommand={runCommand}
          onShowDue={isDue ? () => setPointed({ setting: RECOMPUTE }) : null}
        />
        <PresetsCard settings={settings} accounts={accounts} products={products} onChange={change} />
      </div>
      <div>
        <PropReportsCard />
        <PropPresetsCard accounts={setup.accounts} onRenamed={putRules} />
        <RecomputeCard settings={settings} saved={saved} isDue={isDue} onApplied={tradesChanged} />
        <FixCard accounts={accounts} products={products} onApplied={tradesChanged} />
      </div>
      {refusal && (
        <Notice ok={false} onClose={() => setRefusal(null)}>
          {refusal}
        </Notice>
      )}
    </div>
  );
}
