/*
 * Puts the switch for imported commissions, the default rate and a folded line for all accounts
 * and for each account into one card. `ratesOf` builds the rate table of such a line, so both
 * kinds work alike and differ only in the account they pass on. Changes of rates leave through
 * `onChange` as functions of the current settings, while changes of the accounts themselves go
 * through `runCommand`.
 */
import { kestrune } from '../../../bridge/client';
import { MAX_ACCOUNT_NAME_LENGTH } from '../../../shared/accounts/accounts';
import { addSymbol, setRate } from '../../../shared/accounts/commissionRates';
import { ownRates, rateFor } from '../../../shared/accounts/commissions';
import { ownEntry } from '../../../shared/values/ownEntry';
import { useLoaded } from '../../kit/background/useLoaded';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { SettingHelp } from '../../kit/rows/SettingHelp';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { PropFirmForm } from '../../prop/settings/PropFirmForm';
import { AddLine } from '../rows/AddLine';
import { SwitchRow } from '../rows/SwitchRow';
import { AccountLine } from './AccountLine';
import type { RatesProps, RunAccountCommand } from './cardProps';
import { FoldedLine } from './FoldedLine';
import lineStyles from './FoldedLine.module.css';
import { RateInput } from './RateInput';
import { RateTable } from './RateTable';
import { propSummary, rateCount } from './texts';

type RatesCardProps = RatesProps & {
  /**
   * Also serves `AddLine` below, which thus gets a promise of the answer, where the table of rates
   * gives it a plain boolean.
   */
  runCommand: RunAccountCommand;
  /** Leads to what brings the rates to past trades; null while these lack none. */
  onShowDue: (() => void) | null;
};

/** The accounts, and the rates for all of them and for each. */
export function RatesCard(props: RatesCardProps) {
  const { settings, accounts, products, onChange, runCommand, onShowDue } = props;
  // Loaded once for all lines. Until the logos are there, `logos.value ?? {}` lets the accounts be
  // drawn without them.
  const logos = useLoaded(kestrune.getAccountLogos, []);

  // Null stands for all accounts, here and in the calls of `setRate` and `rateFor`. An empty
  // string would not do for that, as an account can have an empty name.
  const ratesOf = (account: string | null) => {
    const rates = account === null ? settings.symbolRates : ownRates(settings, account);
    // The rate that would hold if this symbol had none of its own here: the entry is taken out
    // with a null rate and `rateFor` is asked about the outcome. That outcome is never handed to
    // `onChange`, so nothing is saved. It serves as the placeholder, where 2.5 reads `2.50` and no
    // rate at all leaves it empty.
    const rateIfEmpty = (symbol: string) => rateFor(setRate(settings, account, symbol, null), account, symbol);
    return {
      facts: rateCount(rates),
      part: {
        id: 'rates',
        label: '$ Commissions',
        // A function, so the table is built only when it is called. `setRate` gets the account but
        // `addSymbol` does not: a symbol added in one account's table is added to the settings as
        // a whole. Both edits start from `now`, not from the `settings` of this render, which may
        // be older.
        content: () => (
          <RateTable
            products={products}
            rates={rates}
            placeholder={(symbol) => rateIfEmpty(symbol)?.toFixed(2) ?? ''}
            onCommit={(symbol, rate) => onChange((now) => setRate(now, account, symbol, rate))}
            onAdd={(symbol) => onChange((now) => addSymbol(now, symbol))}
          />
        ),
      },
    };
  };
  const forAll = ratesOf(null);
  // Null when there is nothing to lead to, and the card then gets no action.
  const showDue = onShowDue && (
    <LinkButton
      onClick={({ currentTarget }) => {
        // The keyboard goes along.
        currentTarget.blur();
        // Comes after the blur, so that a focus set in here isn't given up again.
        onShowDue();
      }}
    >
      Apply to past trades
    </LinkButton>
  );

  return (
    <SettingsCard title="Commissions" actions={showDue}>
      <SwitchRow
        label="Use commissions from imported trades"
        help="Keep the commission Sierra Chart recorded."
        more="On: a trade imported with a commission keeps it, and your rates fill in trades imported with $0. Off: your rates replace imported commissions wherever a rate is set."
        checked={settings.useImported}
        onChange={(useImported) => onChange((now) => ({ ...now, useImported }))}
      />
      <SettingRow
        label="Default rate"
        help="Round turn per contract, for symbols without their own rate."
        more="Round turn means entry and exit together."
      >
        <RateInput
          label="Default rate"
          value={settings.defaultRate}
          onCommit={(defaultRate) => onChange((now) => ({ ...now, defaultRate }))}
        />
      </SettingRow>
      <div className={lineStyles.block} data-setting-row>
        <span data-setting-label>Accounts</span>
        <SettingHelp more="Commission rates are round turn per contract: All accounts rates apply everywhere, and an account's own rates replace them. New imports use these rates; to change trades already in your journal, use Recompute, or Fix commissions for a rate that changed on a date.">
          Accounts come from your imported trades; each can have its own rates.
        </SettingHelp>
        <ul>
          <FoldedLine name="All accounts" facts={forAll.facts} parts={[forAll.part]}>
            <b>All accounts</b>
          </FoldedLine>
          {accounts.map((account) => {
            // The name finds the account's rates and its logo and is the key of its line, so no
            // two accounts may share one. The label of the second part sums up the prop rules
            // where the account has them, as in `Prop firm · Apex 50K evaluation`.
            const { facts, part } = ratesOf(account.name);
            return (
              <AccountLine
                key={account.name}
                account={account}
                logo={ownEntry(logos.value ?? {}, account.name)}
                onLogos={logos.setValue}
                runCommand={runCommand}
                rateFacts={facts}
                parts={[
                  part,
                  {
                    id: 'prop',
                    label: account.prop ? `Prop firm · ${propSummary(account.prop)}` : 'Prop firm',
                    // Gets the whole list besides its own account, and the same `runCommand` as
                    // the line around it.
                    content: () => <PropFirmForm account={account} accounts={accounts} run={runCommand} />,
                  },
                ]}
              />
            );
          })}
        </ul>
        <AddLine
          label="New account"
          maxLength={MAX_ACCOUNT_NAME_LENGTH}
          onAdd={(name) => runCommand({ type: 'add', name })}
        />
      </div>
    </SettingsCard>
  );
}
